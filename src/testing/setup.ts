// A login that an earlier file of tests has stored would start requests in this one.
localStorage.clear();

// Where something must come, it is waited for as patiently as in the roads.
const { waitFor } = vi;
vi.waitFor = (check, options = { timeout: 15_000 }) => waitFor(check, options);

/** Milliseconds that a file of tests may take. */
const LONGEST_FILE = 30_000;

// Shortly before midnight, the tests wait for the new day: "today" would change while they run.
beforeAll(async () => {
  const pause = new Date().setHours(24, 0, 0, 0) - Date.now();
  if (pause < LONGEST_FILE) {
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}, LONGEST_FILE * 2);
