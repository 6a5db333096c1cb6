// A login that an earlier file of tests has stored would start requests in this one.
localStorage.clear();

// Where something must come, it is waited for as patiently as in the roads.
const { waitFor } = vi;
vi.waitFor = (check, options = { timeout: 15_000 }) => waitFor(check, options);
