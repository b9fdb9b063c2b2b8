interface ArtworkOptions {
  /** Keeps the ids inside the markup apart from those of other badges on the page. */
  idPrefix: string;
  locale: string;
  /** Writes the period below the badge. Without it the artwork is decoration. */
  label?: boolean | undefined;
}

interface KeyArtworkOptions extends ArtworkOptions {
  /** Only the full one carries its period. */
  variant?: 'full' | undefined;
  /** A year and a month, as in "2026-03". */
  periodKey?: string | undefined;
}

type Tint = 'accent' | 'ember' | 'info' | 'rose' | 'success' | 'warning';

const star = 'M12 3l2.7 5.6 6.1.8-4.5 4.3 1.1 6.1-5.4-2.9-5.4 2.9 1.1-6.1-4.5-4.3 6.1-.8z';

/** Drawn with lines on a grid of 24. */
const drawings = {
  plan_plus: ['accent', 'M12 5v14M5 12h14'],
  plan_pro: ['info', 'M13 3L5 14h6l-1 7 8-11h-6z'],
  honorary: ['ember', star],
  founding_community: ['success', 'M6 21V4c4-2 8 2 12 0v10c-4 2-8-2-12 0'],
  founding_streamer: [
    'rose',
    'M12 12v.01M8 16a6 6 0 0 1 0-8M16 8a6 6 0 0 1 0 8M5 19a10 10 0 0 1 0-14M19 5a10 10 0 0 1 0 14',
  ],
  helpful: ['warning', 'M12 20S4 15.5 4 9.5a4.2 4.2 0 0 1 8-2 4.2 4.2 0 0 1 8 2c0 6-8 10.5-8 10.5z'],
  channel_subscription: ['accent', 'M4 6h16v11H9l-5 4z'],
} as const satisfies Record<string, readonly [Tint, string]>;

/** Of the five places, and of the three titles. */
const ranks: readonly Tint[] = ['warning', 'info', 'ember', 'accent', 'success'];
const titles = ['league_prestige_legend', 'league_prestige_star', 'league_prestige_podium'];

const edge =
  'M41 9.5a14 14 0 0 1 14 0l22 12.7a14 14 0 0 1 7 12.1v25.4a14 14 0 0 1-7 12.1L55 84.5a14 14 0 0 1-14 0L19 71.8a14 14 0 0 1-7-12.1V34.3a14 14 0 0 1 7-12.1z';

/** The colours are tokens, so the markup has to stand in the page itself and not in an image. */
function seal(tint: Tint, centre: string, period: string | undefined, { idPrefix, label }: ArtworkOptions): string {
  const sheen = `${idPrefix.replace(/[^\w-]/g, '')}-sheen`;
  const caption = label ? period : undefined;
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 ${caption ? 116 : 96}" aria-hidden="${!caption}">`,
    `<linearGradient id="${sheen}" x2="0" y2="1"><stop stop-color="var(--${tint}-soft)"/>`,
    `<stop offset="1" stop-color="var(--${tint}-line)"/></linearGradient>`,
    `<path d="${edge}" fill="url(#${sheen})" stroke="var(--${tint})" stroke-width="3"/>`,
    centre,
    caption && `<rect x="6" y="92" width="84" height="22" rx="7" fill="var(--${tint})"/>`,
    caption && write(caption, 12, 107, `var(--on-${tint})`),
    '</svg>',
  ].join('');
}

const write = (text: string, size: number, y: number, colour: string) =>
  `<text x="48" y="${y}" text-anchor="middle" font-size="${size}" font-weight="650" fill="${colour}">${text}</text>`;

const writePeriod = (year: number, month: number, locale: string) =>
  new Intl.DateTimeFormat(locale, { month: 'short', year: 'numeric', timeZone: 'UTC' }).format(Date.UTC(year, month));

function placeSeal(place: number, period: string | undefined, options: ArtworkOptions): string {
  const tint = ranks[place - 1] ?? 'accent';
  return seal(tint, write(`${place}`, 38, 61, `var(--${tint}-ink)`), period, options);
}

/** A place from 1 to 5 in the league of one month, counted from 0. */
export const leaguePlaceArtwork = (place: number, month: number, year: number, options: ArtworkOptions): string =>
  placeSeal(place, writePeriod(year, month, options.locale), options);

/** A title of level 1, the highest, to 3, and how often it was won. */
export function leagueTitleArtwork(level: number, count: number, options: ArtworkOptions): string {
  const tint = ranks[level - 1] ?? 'accent';
  const stars = Array.from({ length: 4 - level }, (_, at) => {
    const left = 38 - (3 - level) * 11 + at * 22;
    return `<path d="${star}" transform="translate(${left} 22) scale(.84)" fill="var(--${tint})"/>`;
  });
  return seal(tint, stars.join('') + write(`×${count}`, 26, 69, `var(--${tint}-ink)`), undefined, options);
}

const isDrawn = (key: string): key is keyof typeof drawings => Object.hasOwn(drawings, key);

export const isBadgeKey = (key: string): boolean =>
  isDrawn(key) || titles.includes(key) || /^league_place_[1-5]$/.test(key);

/** Empty for a key that `isBadgeKey` doesn't know. */
export function badgeArtwork(key: string, { variant, periodKey = '', ...options }: KeyArtworkOptions): string {
  const [, year, month] = /^(\d{4})-(0[1-9]|1[0-2])$/.exec(periodKey) ?? [];
  const period = variant && year ? writePeriod(Number(year), Number(month) - 1, options.locale) : undefined;
  if (isDrawn(key)) {
    const [tint, path] = drawings[key];
    const look = `fill="none" stroke="var(--${tint}-ink)" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`;
    return seal(tint, `<path d="${path}" transform="translate(24 23) scale(2)" ${look}/>`, period, options);
  }
  if (!isBadgeKey(key)) return '';
  const level = titles.indexOf(key) + 1;
  return level > 0 ? leagueTitleArtwork(level, 1, options) : placeSeal(Number(key.at(-1)), period, options);
}
