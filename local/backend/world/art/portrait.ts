/** A person's looks, drawn on a field of 64 × 64 so that they still differ at the size of a list row. */
export interface Look {
  backdrop: string;
  skin: keyof typeof skins;
  hair: keyof typeof hairstyles;
  hairColor: string;
  wear: keyof typeof garments;
  wearColor: string;
  beard?: keyof typeof beards;
  extras?: (keyof typeof accessories)[];
  accent?: string;
}

export const backdrops = {
  sand: '#f2e4bd',
  peach: '#f7d9c4',
  mint: '#d3eadb',
  sky: '#c8dcec',
  lilac: '#d9d8f4',
  rose: '#f3d2de',
  lagoon: '#c9e7e3',
  clay: '#ecc9b4',
};

/** The skin and its shade, which draws ears, nose and the shadow below the chin. */
const skins = {
  porcelain: ['#f7d7c3', '#e9b9a0'],
  fair: ['#f1c7a5', '#dda27d'],
  olive: ['#e2ae84', '#c98c61'],
  tan: ['#cb8f62', '#ac7048'],
  brown: ['#a06a45', '#814f30'],
  deep: ['#77492f', '#593420'],
} as const;

const head =
  'M20.6 27C20.6 17.500 25 13 32 13s11.400 4.500 11.400 14c0 10-4.900 17.400-11.400 17.400S20.600 37 20.600 27Z';

/** What lies behind the head, and what lies over it. */
const hairstyles = {
  crop: {
    front:
      'M19.900 28.500C17.700 17 23.500 10 32.300 10s14.200 7 11.800 18.500c-.5-3.700-1.500-6-3.100-8.200-5.500 1.700-13 1.700-18 0-1.600 2.200-2.600 4.500-3.100 8.200Z',
  },
  sweep: {
    front:
      'M19.900 28C16.500 15.500 23 8 33 8c9 0 14.500 6 11.100 20-.6-4.500-2-7-4.600-9.200-4.500 3.400-11.500 3.600-15.300.7-2.400 2-3.700 4.500-4.300 8.500Z',
  },
  tousled: {
    front:
      'M19.800 28.500c-2.800-5-2.600-10 .4-12.500-.4-4 4-7 7.300-5.800 2-3.400 7.500-3.400 9.500-.4 4-1 7.300 2.400 6.800 6 3 2.700 3 8 .4 12.700-.4-3.800-1.300-6.200-2.700-8-1.700 1.200-3.700 1.300-5.300.3-2 1.300-4.600 1.300-6.300-.1-1.900 1.200-4.500 1-6-.2-2.200 1.700-3.600 4.200-4.100 8Z',
  },
  curls: {
    back: curls([
      [18, 20, 6],
      [16.5, 27, 5.5],
      [18, 34, 5],
      [46, 20, 6],
      [47.5, 27, 5.5],
      [46, 34, 5],
      [22, 13, 6.5],
      [42, 13, 6.5],
      [32, 10, 7.5],
    ]),
    front: curls([
      [22, 18, 4.2],
      [27, 15, 4.8],
      [33, 14, 5],
      [38.5, 15.5, 4.6],
      [42.5, 19, 3.8],
    ]),
  },
  cloud: {
    back: curls([
      [14.5, 24, 8],
      [15, 33, 7],
      [19, 15, 8.5],
      [27, 9.5, 8.5],
      [37, 9.5, 8.5],
      [45, 15, 8.5],
      [49.5, 24, 8],
      [49, 33, 7],
      [32, 18, 14],
    ]),
    front: 'M20.400 27C20 19 24.500 13.500 32 13.500S44 19 43.600 27c-1.600-6-5.600-9-11.600-9s-10 3-11.600 9Z',
  },
  bun: {
    back: curls([[32, 7.5, 6.5]]),
    front: 'M20 29c-1.600-11 3-18 12-18s13.600 7 12 18c-1.200-6.500-5.500-10.500-12-10.500S21.200 22.500 20 29Z',
  },
  long: {
    back: 'M32 9c12 0 16 9 15.700 20-.2 8 1.300 15 3.300 22-5 3-33 3-38 0 2-7 3.500-14 3.300-22C16 18 20 9 32 9Z',
    front:
      'M33 12.500c-4.500 3-9.500 7.500-12.400 17-3-10 .4-19.500 11.400-19.500s14.400 9.500 11.400 19.500C42.500 22 38.500 16.500 33 12.500Z',
  },
  fringe: {
    back: 'M32 8.500c12 0 15.800 8.500 15.800 19.500V50c-4 2-27.600 2-31.600 0V28C16.200 17 20 8.500 32 8.500Z',
    front:
      'M20 32c-3-13 1-22 12-22s15 9 12 22c-.7-3-1-5-1.200-7.600-6.300 1.500-15.300 1.500-21.600 0C21 27 20.700 29 20 32Z',
  },
  bob: {
    back: 'M32 8.500c13 0 17 9 16.500 20-.2 5-1 10-3 13.500-3.500 2-23.500 2-27 0-2-3.500-2.800-8.500-3-13.500C15 17.500 19 8.500 32 8.500Z',
    front: 'M37 12c-3 5.500-9 9-16.400 11-.4 2.500-.6 5-.6 8-3.500-11 .5-21 12-21s15.500 10 12 21c-.3-8-2.500-14-7-19Z',
  },
  waves: {
    back: 'M32 8.500c11 0 15.500 6.500 15.800 15 2.700 3 2.200 7 .7 9.500 2.500 3.500 2 7 .5 9.500 1.500 3 1 6-.5 8.500-6 3-27 3-33 0-1.500-2.500-2-5.500-.5-8.500-1.500-2.500-2-6 .5-9.500-1.500-2.500-2-6.500.7-9.500C16.500 15 21 8.500 32 8.500Z',
    front:
      'M28 12c1.500 5 8 9.500 15.500 12 .3 2 .4 4 .3 6.500C47.500 19 43 10 32 10s-15.500 9-11.800 20.500C20.300 22 23 16 28 12Z',
  },
  braid: {
    back: `M32 8.500c11.500 0 15.500 8 15.300 17-.1 4-1.300 8-3.300 10.500H20c-2-2.500-3.200-6.500-3.300-10.500-.2-9 3.800-17 15.300-17Z ${curls(
      [
        [45.5, 37, 4.6],
        [47, 43, 4.3],
        [47.5, 49, 4],
        [47, 54.5, 3.6],
      ],
    )}`,
    front:
      'M30 12c2 5 7.500 8.500 13.400 11 .4 2.500.6 4.500.5 7C47 19 43 10 32 10s-15 9-11.900 20C20.500 22 24 15.500 30 12Z',
  },
  ponytail: {
    back: 'M43 12c8 0 11 7 9.500 14.500-1 5.500-4.500 8.500-4 14-4.500-2.500-6.500-8-5.500-14.500C44 20 43 16 43 12Z',
    front:
      'M19.900 28.500C18 17 23 10 32 10s14 7 12.100 18.500c-1.400-6-5.100-10-11.100-10.500-5.500.3-11 3.500-13.100 10.500Z',
  },
  locs: {
    back: 'M32 8c12 0 16.500 8.500 16.500 19v18.500a2.500 2.500 0 0 1-5 0V47a2.500 2.500 0 0 1-5 0V30h-13v17a2.500 2.500 0 0 1-5 0v-1.500a2.500 2.500 0 0 1-5 0V27C15.500 16.500 20 8 32 8Z',
    front:
      'M20.200 29c-2.500-11 1.800-19 11.800-19s14.300 8 11.800 19c-1-5-2.600-8-5.300-10.500l-2.700 2-3.800-2.300-3.800 2.300-2.700-2C22.800 21 21.200 24 20.200 29Z',
  },
  receding: {
    front:
      'M20.200 31c-2.200-4.500-2-10 1.300-14 .6 3.500.2 9-1.300 14ZM43.800 31c2.200-4.500 2-10-1.300-14-.6 3.500-.2 9 1.300 14Z',
  },
  covered: {},
} satisfies Record<string, { back?: string; front?: string }>;

const beards = {
  full: 'M20.800 28.500c1 3 2.600 4.600 5 4.800 2.600-1.700 9.800-1.700 12.400 0 2.400-.2 4-1.800 5-4.800.4 10.500-4 17.800-11.200 17.800s-11.600-7.300-11.200-17.800Zm7.700 7.500c.6 2 6.400 2 7 0-1.800-.8-5.200-.8-7 0Z',
  goatee:
    'M27.500 34.300c2.500-1.500 6.500-1.500 9 0 .8 3 .7 6-.6 8.300-2.200 2.300-5.600 2.300-7.800 0-1.300-2.300-1.400-5.300-.6-8.300Zm1.700 1.900c.8 1.500 4.800 1.500 5.600 0-1.600-.6-4-.6-5.600 0Z',
  moustache:
    'M32 33.400c2.600-1.600 5.600-.8 7 1.800-2.400.9-5 .9-7 0-2 .9-4.600.9-7 0 1.400-2.600 4.400-3.400 7-1.800Z',
};

const shoulders =
  'M5 66c1-12.500 9-16.800 19.500-18.700C26 51 28.500 53 32 53s6-2 7.500-5.700C50 49.200 58 53.500 59 66Z';
type Draw = (color: string, accent: string) => string;
const garments = {
  tee: color => path(shoulders, color),
  turtleneck: color =>
    path('M5 66c1-12.500 8.500-16.500 20-18.500v-4c3 2.200 11 2.200 14 0v4C50.500 49.500 58 53.500 59 66Z', color) +
    line('M25.500 47.500c3.500 2 9.500 2 13 0', shade, 1),
  shirt: (color, accent) =>
    path(shoulders, color) +
    path('M24.500 46.500 32 54l-4.500 6-6.500-11ZM39.500 46.500 32 54l4.500 6L43 49Z', accent) +
    line('M32 56v10', shade, 1),
  hoodie: (color, accent) =>
    path(
      'M5 66c1-12 8-16 17-18 2-3 4-4.500 4-4.500 1.500 4.500 3 6.500 6 6.500s4.500-2 6-6.500c0 0 2 1.500 4 4.500 9 2 16 6 17 18Z',
      color,
    ) + line('M28.300 52.500v7M35.700 52.500v7', accent, 1.3),
  dungarees: (color, accent) =>
    path(shoulders, accent) +
    path('M21 48.500h4.500V57h13v-8.500H43V66H21Z', color) +
    dots(
      [
        [23.2, 57.5],
        [40.8, 57.5],
      ],
      '#f2e4bd',
      1.1,
    ),
  stripes: (color, accent) =>
    path(shoulders, accent) +
    line('M15 52.500c9 5 25 5 34 0M10 57.500c11 5.500 33 5.500 44 0M7.500 63c12 4.500 37 4.500 49 0', color, 2.2),
  blazer: (color, accent) =>
    path(shoulders, accent) +
    path(
      'M24.500 47.300 32 66H5c1-12.500 9-16.800 19.500-18.700ZM39.500 47.300 32 66h27C58 53.500 50 49.200 39.500 47.300Z',
      color,
    ),
} satisfies Record<string, Draw>;

const accessories = {
  roundGlasses: () =>
    `<g fill="#fff" fill-opacity=".25" stroke="#33292a" stroke-width="1.2"><circle cx="26.800" cy="29.500" r="4"/><circle cx="37.200" cy="29.500" r="4"/></g>${line('M30.800 29c.8-.6 1.600-.6 2.400 0M22.800 28.800l-2.300-.6M41.200 28.800l2.300-.6', '#33292a', 1.1)}`,
  squareGlasses: () =>
    `<g fill="#fff" fill-opacity=".2" stroke="#1d2c35" stroke-width="1.500"><rect x="22.300" y="26" width="8.400" height="6.600" rx="1.800"/><rect x="33.300" y="26" width="8.400" height="6.600" rx="1.800"/></g>${line('M30.700 28.500h2.600', '#1d2c35', 1.4)}`,
  earrings: (_, accent) =>
    dots(
      [
        [20, 35],
        [44, 35],
      ],
      accent,
      1.4,
    ),
  headscarf: (color, accent) =>
    path(
      'M32 7C18 7 14.500 18 15.500 30c.7 9 1 14-3.500 20 8 8 32 8 40 0-4.500-6-4.200-11-3.500-20C49.500 18 46 7 32 7Zm0 8.500c7.500 0 10.800 5 10.800 12.500 0 9-4.800 15.600-10.800 15.600S21.200 37 21.200 28c0-7.500 3.300-12.500 10.800-12.500Z',
      color,
    ) + line('M43 43c-4 5-13 8-24 6', accent, 1.3),
  beanie: (color, accent) =>
    path('M18.500 21C18 11 23.500 5.500 32 5.500S46 11 45.500 21Z', color) +
    `<rect x="17.500" y="17.500" width="29" height="6.500" rx="3" fill="${accent}"/>`,
  flatCap: (color, accent) =>
    path('M17.500 20C17 12 23 7.500 32.500 7.500S48 12 47 19c-8 2.500-21 3-29.500 1Z', color) +
    path(
      'M18 19c8 3 21 3 29-.5 1.500 1.500 1.500 3.500.5 4.500-8.500-2.500-20.500-2.500-30 .5-.8-1.300-.6-3.300.5-4.500Z',
      accent,
    ),
  headband: (_, accent) => line('M20.500 20.500c5-5.500 18-5.500 23 0', accent, 3),
  headphones: (color, accent) =>
    line('M18.500 29C17 14 23 7 32 7s15 7 13.500 22', color, 2.6) +
    `<rect x="15.500" y="25.500" width="5.500" height="10" rx="2.600" fill="${accent}"/><rect x="43" y="25.500" width="5.500" height="10" rx="2.600" fill="${accent}"/>`,
  freckles: () =>
    dots(
      [
        [24.5, 33.3],
        [26.5, 34.2],
        [28.2, 33.2],
        [35.8, 33.2],
        [37.5, 34.2],
        [39.5, 33.3],
      ],
      '#b5673f',
      0.45,
    ),
} satisfies Record<string, Draw>;

const shade = 'rgb(0 0 0 / .16)';

function path(d: string, fill: string): string {
  return `<path d="${d}" fill="${fill}" fill-rule="evenodd"/>`;
}
function line(d: string, stroke: string, width: number): string {
  return `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round"/>`;
}
function dots(places: [number, number][], fill: string, radius: number): string {
  return places.map(([x, y]) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`).join('');
}
function curls(circles: [number, number, number][]): string {
  return circles.map(([x, y, r]) => `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`).join('');
}

export function drawPortrait(look: Look): string {
  const [skin, skinShade] = skins[look.skin];
  const accent = look.accent ?? '#f2e4bd';
  const hair: { back?: string; front?: string } = hairstyles[look.hair];
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="6 3.500 52 52">',
    `<rect width="64" height="64" fill="${look.backdrop}"/>`,
    hair.back && `<path d="${hair.back}" fill="${look.hairColor}"/>`,
    path('M26 38h12v10c0 4-2.500 6.500-6 6.500S26 52 26 48Z', skinShade),
    garments[look.wear](look.wearColor, accent),
    dots(
      [
        [20.4, 30],
        [43.6, 30],
      ],
      skinShade,
      2.7,
    ),
    path(head, skin),
    dots(
      [
        [25.3, 35],
        [38.7, 35],
      ],
      'rgb(226 84 74 / .16)',
      2.6,
    ),
    look.beard && path(beards[look.beard], look.hairColor),
    dots(
      [
        [27, 29.7],
        [37, 29.7],
      ],
      '#2a2223',
      1.4,
    ),
    line(
      'M24.600 25.700c1.400-1 3-1.100 4.400-.4M35 25.300c1.400-.7 3-.6 4.400.4',
      look.hairColor === skin ? skinShade : look.hairColor,
      1.2,
    ),
    line('M32 30.500c-.9 1.700-1.100 2.600.3 2.900', skinShade, 1.1),
    line('M28.700 36.800c1.800 1.900 4.800 1.900 6.600 0', '#9c3d3a', 1.3),
    hair.front && `<path d="${hair.front}" fill="${look.hairColor}"/>`,
    ...(look.extras ?? []).map(extra => accessories[extra](look.wearColor, accent)),
    '</svg>',
  ]
    .filter(Boolean)
    .join('');
}
