/*
 * Supplies pictures for a scene and a number, either as a stored photo or as an SVG drawn on the
 * spot. `drawPicture` picks a palette, builds `vary` from the number and hands both to the scene's
 * function, which returns the inner shapes. Nothing is random: the same scene and number give the
 * same picture again, so drawings need not be stored. Photos are read from disk on first use and
 * then kept in memory. Within a scene, shapes are painted in the order of the text, so later ones
 * cover earlier ones.
 */
import { readFileSync } from 'node:fs';

import { pick, scatter } from '../../people.ts';

/**
 * Keyed by file name without its ending. It stays small, since only known scenes with
 * `PHOTOS_OF_A_SCENE` photos each are ever read.
 */
const photos = new Map<string, Buffer>();

// All pictures are 640 wide and 360 high. `vary` gives a number below its limit, for each salt the
// same one in the same picture.
type Draw = (vary: (limit: number, salt: number) => number, colors: Palette) => string;
/**
 * The position carries the meaning: scenes unpack the colors in this order and leave a gap for one
 * they do not use.
 */
type Palette = readonly [light: string, soft: string, strong: string, dark: string, accent: string];

const PALETTES: readonly Palette[] = [
  ['#fdf1dc', '#f3c98b', '#e0805a', '#5b3a4a', '#2f7d6b'],
  ['#e3f1f4', '#a6cfd8', '#4f93a8', '#21465a', '#f0a04b'],
  ['#f2eefb', '#c9bce8', '#8a73c4', '#3d3266', '#f2b84b'],
  ['#eaf5e4', '#b5d8a0', '#6aa84f', '#2c4f2b', '#e0654a'],
  ['#fdebe8', '#f2b8ae', '#d9705f', '#6b2f3a', '#3a7ea1'],
  ['#fff6d6', '#f7dc83', '#e2a82d', '#66481a', '#3d8a7a'],
];

/**
 * The keys are more than labels: they form the `Scene` type and the names of the photo files, so a
 * renamed scene needs renamed photos.
 */
const SCENES = {
  lake: (vary, [light, soft, strong, , accent]) => {
    const water = pick(['#2f6f8f', '#23566f', '#3f86a0', '#2b7a78'], vary(4, 4));
    const sun = pick(['#f4b942', '#ee7b4d', '#ffffff'], vary(3, 5));
    // Even points lie at 130 to 219 and odd ones at 60 to 149. As y grows downwards, the odd ones
    // tend to be summits and the even ones valleys. Seven steps of 107 reach x 642, just past the
    // right edge.
    const peaks = repeat(
      7,
      (index) => `L${index * 107} ${vary(90, index) + (index % 2 ? 60 : 130)}`,
    );
    const hills = repeat(5, (index) => `L${index * 160} ${vary(40, index + 9) + 185}`);
    // The boat starts at 120 to 499 and its hull is 84 wide, so it ends at 583 at most and stays
    // in the picture.
    const boat = 120 + vary(380, 1);
    // The mountains and hills close at y 240, but the water begins at 232 and hides their lower
    // edge.
    return `
      <rect width="640" height="360" fill="${light}"/>
      <circle cx="${90 + vary(460, 2)}" cy="${50 + vary(50, 3)}" r="32" fill="${sun}"/>
      <path d="M0 240${peaks}V240z" fill="${soft}"/>
      <path d="M0 240${hills}V240z" fill="${strong}"/>
      <path d="M0 232h640v128H0z" fill="${water}"/>
      <path d="M40 268h120M420 290h150M210 322h180" stroke="${soft}" stroke-width="4" opacity=".5"/>
      <path d="M${boat} 288h84l-16 22h-52z" fill="${light}"/>
      <path d="M${boat + 40} 282v-88l44 88zM${boat + 34} 282v-66l-30 66z" fill="${accent}"/>`;
  },
  bike: (vary, [light, soft, strong, dark, accent]) => {
    // The trunks reach down to 290 while the ground, painted later, starts at 286, so the trees
    // seem to stand behind it.
    const trees = repeat(5, (index) => {
      const x = index * 140 + vary(70, index);
      return `<circle cx="${x}" cy="${150 + vary(40, index + 5)}" r="${44 + vary(22, index + 2)}" fill="${soft}"/><path d="M${x} 160v130" stroke="${soft}" stroke-width="9"/>`;
    });
    // The group moves the whole bike at once. Shifted by the largest 199, the rear edge of the
    // right wheel at 394 comes to 593, still inside, and the wheels stay on the ground strip.
    return `
      <rect width="640" height="360" fill="${light}"/>${trees}
      <path d="M0 286h640v74H0z" fill="${strong}"/>
      <g transform="translate(${vary(200, 7)} ${vary(14, 8)})" fill="none" stroke-width="9" stroke-linecap="round" stroke-linejoin="round">
        <g stroke="${dark}"><circle cx="150" cy="250" r="56"/><circle cx="338" cy="250" r="56"/></g>
        <path d="M150 250l56-94h104l-74 94zM206 156l30 94M338 250l-38-122 32-8" stroke="${accent}"/>
        <path d="M186 146h42M236 250l14 18" stroke="${dark}"/>
      </g>`;
  },
  plate: (vary, [light, soft, strong, dark, accent]) => {
    const food = repeat(7, (index) => {
      // Seven steps of 0.9 radians make about one full turn, so the pieces spread around the
      // plate. The added offset, 0 to 0.9, is the same for all of them and turns the whole
      // arrangement.
      const angle = index * 0.9 + vary(10, 1) / 10;
      // A centre lies at most about 57 from the middle and a piece is at most 31 in radius. That
      // makes 88, within the inner plate's 102.
      const x = Math.round(320 + Math.cos(angle) * (34 + vary(24, index)));
      const y = Math.round(180 + Math.sin(angle) * (34 + vary(24, index + 3)));
      return `<circle cx="${x}" cy="${y}" r="${16 + vary(16, index + 6)}" fill="${pick([strong, accent, soft], index + vary(3, 2))}"/>`;
    });
    return `
      <rect width="640" height="360" fill="${soft}"/>
      <path d="M0 ${60 + vary(40, 4)}h640M0 ${230 + vary(60, 5)}h640" stroke="${light}" stroke-width="14" opacity=".5"/>
      <circle cx="320" cy="188" r="138" fill="${dark}" opacity=".18"/>
      <circle cx="320" cy="180" r="136" fill="#fff"/>
      <circle cx="320" cy="180" r="102" fill="${light}"/>${food}
      <path d="M116 70v74m-20-74v48q0 26 20 26t20-26V70M116 144v150M524 294V70q34 40 26 118h-26" fill="none" stroke="${dark}" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>`;
  },
  tools: (vary, [light, soft, strong, dark, accent]) => {
    const holes = repeat(60, (index) => {
      // Twelve holes to a row, five rows: index 13 is the second hole of the second row, at 84 and
      // 110.
      const place = `cx="${32 + (index % 12) * 52}" cy="${40 + Math.floor(index / 12) * 70}"`;
      return `<circle ${place} r="4" fill="${soft}"/>`;
    });
    // Each tool is drawn around x 0, so that the `translate` below can set it down at any place.
    const tools = [
      `<path d="M0 40v150" stroke="${dark}" stroke-width="20"/><path d="M-42 20h84v40h-84z" fill="${strong}"/>`,
      `<path d="M0 60v130" stroke="${strong}" stroke-width="22"/><path d="M-22 10v26a22 22 0 0 0 44 0V10" fill="none" stroke="${strong}" stroke-width="16"/>`,
      `<path d="M0 30v90" stroke="${dark}" stroke-width="9"/><path d="M0 124v60" stroke="${accent}" stroke-width="28"/>`,
      `<circle cy="110" r="58" fill="none" stroke="${dark}" stroke-width="12" stroke-dasharray="14 9"/><circle cy="110" r="18" fill="${accent}"/>`,
    ];
    const places = repeat(4, (index) => {
      // The salt does not depend on the index, so one offset shifts the whole row of tools rather
      // than each place separately.
      const tool = pick(tools, index + vary(4, 1));
      return `<g transform="translate(${95 + index * 150} ${60 + vary(50, index)})" stroke-linecap="round">${tool}</g>`;
    });
    return `<rect width="640" height="360" fill="${light}"/>${holes}${places}`;
  },
  shop: (vary, [light, soft, strong, dark, accent]) => {
    // Eight strips of 60 cover the front exactly, from 80 to 560.
    const awning = repeat(8, (index) => {
      const color = index % 2 ? '#fff' : accent;
      return `<path d="M${80 + index * 60} 96h60v44a30 24 0 0 1-60 0z" fill="${color}"/>`;
    });
    // The first and last positions line up with the edges of the window, which runs from 104 to
    // 536; the door is 104 wide. It is painted after the goods and hides those behind it.
    const door = pick([104, 236, 432], vary(3, 1));
    const goods = repeat(3, (index) => {
      const x = 150 + index * 130 + vary(30, index);
      return `<circle cx="${x}" cy="256" r="${18 + vary(14, index + 4)}" fill="${pick([strong, soft, dark], index)}"/>`;
    });
    return `
      <rect width="640" height="360" fill="${soft}"/>
      <path d="M80 60h480v250H80z" fill="${dark}"/>
      <path d="M104 170h432v116H104z" fill="${light}"/>${goods}
      <path d="M${door} 170h104v140H${door}z" fill="${strong}"/>
      <circle cx="${door + 86}" cy="244" r="6" fill="${light}"/>${awning}
      <path d="M0 310h640v50H0z" fill="${strong}" opacity=".6"/>`;
  },
  parcels: (vary, [light, soft, strong, dark, accent]) => {
    const parcels = repeat(6, (index) => {
      const width = 100 + vary(60, index);
      const height = 66 + vary(34, index + 3);
      // A parcel ends at most 19 + 159 = 178 after its column begins, and columns are 186 apart,
      // so neighbours never touch.
      const x = 50 + (index % 3) * 186 + vary(20, index + 5);
      // The first three stand on the lower board at 310, the others on the upper one at 208.
      // Subtracting the height puts the bottom edge on the board.
      const y = (index < 3 ? 310 : 208) - height;
      const color = pick([soft, strong, accent], index + vary(3, 9));
      return `<path d="M${x} ${y}h${width}v${height}H${x}z" fill="${color}"/><path d="M${x + width / 2 - 10} ${y}h20v${height}h-20z" fill="${light}" opacity=".6"/>`;
    });
    return `
      <rect width="640" height="360" fill="${light}"/>
      <path d="M0 208h640v10H0zM0 310h640v50H0z" fill="${dark}"/>
      <path d="M24 0v320M616 0v320" stroke="${dark}" stroke-width="12"/>${parcels}`;
  },
  desk: (vary, [light, soft, strong, dark, accent]) => {
    // Lines are 60 to 169 long from x 236, so they end at 405 at most, before the screen's edge at
    // 424.
    const lines = repeat(5, (index) => `M236 ${106 + index * 22}h${60 + vary(110, index)}`);
    const plant = 470 + vary(50, 6);
    return `
      <rect width="640" height="360" fill="${soft}"/>
      <circle cx="${100 + vary(60, 7)}" cy="90" r="44" fill="${light}"/>
      <path d="M0 290h640v70H0z" fill="${strong}"/>
      <path d="M204 76h232v160H204zM296 236h48v40h-48zM260 274h120v16H260z" fill="${dark}"/>
      <path d="M216 88h208v136H216z" fill="${light}"/>
      <path d="${lines}" stroke="${accent}" stroke-width="9" stroke-linecap="round"/>
      <path d="M${plant} 240h60l-8 50h-44z" fill="${accent}"/>
      <path d="M${plant + 30} 240q-50-20-40-80 44 20 40 80 0-60 44-74 6 56-44 74" fill="${dark}"/>
      <path d="M110 246h48v44h-48z" fill="${light}"/>
      <path d="M158 256h14v20h-14" fill="none" stroke="${light}" stroke-width="6"/>`;
  },
  sign: (vary, [light, soft, , dark, accent]) => {
    // The slanted stripes start at -40, left of the picture, so that the band has no bare corner
    // there.
    const stripes = repeat(9, (index) => `M${index * 90 - 40} 360l60-52h44l-60 52z`);
    return `
      <rect width="640" height="360" fill="${light}"/>
      <circle cx="${260 + vary(120, 1)}" cy="160" r="${170 + vary(50, 2)}" fill="${soft}" opacity=".6"/>
      <path d="M320 48l118 204H202z" fill="#f4c430" stroke="${dark}" stroke-width="16" stroke-linejoin="round"/>
      <path d="M320 120v62M320 214v2" stroke="${dark}" stroke-width="20" stroke-linecap="round"/>
      <path d="M0 308h640v52H0z" fill="${dark}"/><path d="${stripes}" fill="${vary(2, 3) ? '#f4c430' : accent}"/>`;
  },
  party: (vary, [light, soft, strong, dark, accent]) => {
    const flags = repeat(11, (index) => {
      // Half a sine wave lets the string of flags sag: y is 40 at both ends and 90 in the middle,
      // at index 5.
      const y = 40 + Math.round(Math.sin((index / 10) * Math.PI) * 50);
      return `<path d="M${index * 62 - 12} ${y}h44l-22 44z" fill="${pick([strong, accent, soft], index + vary(3, 1))}"/>`;
    });
    const people = repeat(5, (index) => {
      const x = 80 + index * 118 + vary(30, index);
      const y = 210 + vary(40, index + 4);
      const shirt = pick([accent, strong, dark], index + vary(3, 2));
      const skin = pick(['#f2c9a1', '#b97a4b', '#8a5a3b', '#e0a878'], index + vary(4, 3));
      // The minus signs are part of the path text, so y has to stay below 330; it is 210 to 249.
      // The curve rises to y + 30, just under the head with its radius of 27, and `t` mirrors it
      // down the other side.
      return `<path d="M${x - 46} 360q0-${340 - y} 46-${330 - y}t46 ${330 - y}z" fill="${shirt}"/><circle cx="${x}" cy="${y}" r="27" fill="${skin}"/>`;
    });
    return `<rect width="640" height="360" fill="${light}"/>${flags}${people}`;
  },
  film: (vary, [light, soft, strong, dark, accent]) => {
    // The slanted stripes fill the height of the upper bar, 96 to 134, and leave its dark color
    // showing between them.
    const stripes = repeat(4, (index) => `M${212 + index * 62} 96h32l-24 38h-32z`);
    return `
      <rect width="640" height="360" fill="${soft}"/>
      <circle cx="320" cy="180" r="${150 + vary(40, 1)}" fill="${light}"/>
      <path d="M186 96h268v38H186zM186 142h268v130H186z" fill="${dark}"/>
      <path d="${stripes}" fill="${light}"/>
      <path d="M214 176h${90 + vary(60, 2)}M214 206h${60 + vary(60, 3)}" stroke="${accent}" stroke-width="10"/>
      <path d="M214 238h212" stroke="${strong}" stroke-width="10"/>`;
  },
} satisfies Record<string, Draw>;

export type Scene = keyof typeof SCENES;
/**
 * `Object.keys` is typed as plain strings, hence the cast.
 */
export const SCENE_NAMES = Object.keys(SCENES) as Scene[];
/** How many photos of each scene lie in `photos/`; `tools/take-demo-photos.ts` makes them. */
export const PHOTOS_OF_A_SCENE = 4;

/** A photo of that scene, as a WebP; there are fewer photos than numbers. */
export function photoOf(scene: string, number: number): Buffer | undefined {
  // `Object.hasOwn` passes over inherited names such as 'toString'. An unknown scene ends as
  // undefined before any file name is built from it.
  const isKnown = Object.hasOwn(SCENES, scene);
  return isKnown ? readPhoto(`${scene}-${scatter(number, 60) % PHOTOS_OF_A_SCENE}`) : undefined;
}

/** A drawing of that scene; each number gives another one. */
export function drawPicture(scene: Scene, number: number): string {
  // The remainder keeps the result from 0 to limit - 1. Calls with the same salt draw on the same
  // value and so vary together, even under different limits; a detail that should vary on its own
  // needs a salt of its own.
  const vary = (limit: number, salt: number) => scatter(number, salt) % limit;
  const drawing = SCENES[scene](vary, pick(PALETTES, scatter(number, 50)));
  // The view box keeps the scenes' coordinates at 640 by 360, while the picture itself is twice
  // that size.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720" viewBox="0 0 640 360">${drawing}</svg>`;
}

function readPhoto(name: string): Buffer {
  // A failed read throws before anything is stored, so the next call tries again. Callers share
  // the kept buffer and must not write to it.
  const photo = photos.get(name) ?? readFileSync(new URL(`photos/${name}.webp`, import.meta.url));
  photos.set(name, photo);
  return photo;
}

/**
 * The parts are joined without a separator. That works for paths because each part begins with a
 * command letter.
 */
function repeat(count: number, draw: (index: number) => string): string {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}
