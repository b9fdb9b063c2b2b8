/*
 * Turns the loose entries of a browser's report into values that can be reckoned with. Whatever
 * has the wrong type or an impossible value becomes null, and the reckoning helpers pass null on,
 * so an unknown figure never shows up as zero. Names of codecs and encoders are let through only
 * by fixed lists.
 */
import { isRecord } from '#core/values/isRecord.ts';

/** One entry of a browser's report, of which nothing can be relied on. */
export type StatsRow = Readonly<Record<string, unknown>>;

export const finite = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) ? value : null;

export const nonNegative = (value: unknown): number | null => {
  const number = finite(value);
  return number !== null && number >= 0 ? number : null;
};

/**
 * Zero counts as unknown here, since `||` replaces it too.
 */
export const positive = (value: unknown): number | null => nonNegative(value) || null;

export const flag = (value: unknown): boolean | null => (typeof value === 'boolean' ? value : null);

export const toMs = (seconds: unknown): number | null => {
  const number = nonNegative(seconds);
  return number === null ? null : number * 1000;
};

/**
 * 5 of 100 at a scale of 100 gives 5. A whole of zero gives null instead of Infinity or NaN.
 */
export const ratio = (part: number | null, whole: number | null, scale = 1): number | null =>
  part === null || whole === null || whole <= 0 ? null : (part / whole) * scale;

/** One unknown value makes the whole unknown. */
export const sum = (values: readonly (number | null)[]): number | null =>
  values.length && values.every(value => value !== null) ? values.reduce((total, value) => total + value, 0) : null;

/**
 * Gives back the word from the list, so the answer has its narrow type without a cast.
 */
export const oneOf = <const Word extends string>(words: readonly Word[], value: unknown): Word | null =>
  words.find(word => word === value) ?? null;

export const distinct = <Value>(values: readonly (Value | null)[]): Value[] => [
  ...new Set(values.filter(value => value !== null)),
];

export function readRows(report: ReadonlyMap<string, unknown> | undefined): StatsRow[] {
  // Entries without a type can't be told apart by kind, so they are dropped. An absent report
  // gives an empty list.
  return [...(report?.values() ?? [])].filter(isRecord).filter(({ type }) => typeof type === 'string');
}

/** The same stream in two reports. */
export const keyOf = ({ type, id, ssrc, codecId, localId }: StatsRow): string =>
  JSON.stringify([type, id, ssrc, codecId, localId]);

/**
 * These must be in lower case, as names are lowered before they are looked up: `video/VP8` is
 * found as `vp8`.
 */
const codecNames = [
  'opus',
  'vp8',
  'vp9',
  'av1',
  'h264',
  'h265',
  'red',
  'rtx',
  'ulpfec',
  'flexfec-03',
  'pcmu',
  'pcma',
  'isac',
  'g722',
];

export function readCodecName(codec: StatsRow | undefined): string | null {
  const name = typeof codec?.mimeType === 'string' ? codec.mimeType.toLowerCase() : '';
  const [kind = '', format = ''] = name.split('/');
  return ['audio', 'video'].includes(kind) && codecNames.includes(format) ? name : null;
}

/** Streams that only repair others. */
export const isRepair = (codecName: string | null): boolean => /\/(?:rtx|ulpfec|flexfec-03)$/.test(codecName ?? '');

const implementations = [
  ['external', 'external'],
  ['libvpx', 'libvpx'],
  ['libaom', 'libaom'],
  ['openh264', 'openh264'],
  ['mediafoundation', 'media-foundation'],
  ['media foundation', 'media-foundation'],
  ['videotoolbox', 'videotoolbox'],
  ['ffmpeg', 'ffmpeg'],
  ['vaapi', 'vaapi'],
  ['d3d11', 'd3d11'],
] as const;

/** Names of encoders tell much about a machine, so only their family is passed on. */
export function readImplementation(name: unknown): string | null {
  if (typeof name !== 'string' || !name) return null;
  // The first match wins, so a name with both `external` and `d3d11` in it is told as `external`.
  const found = implementations.find(([fragment]) => name.toLowerCase().includes(fragment));
  // Tells a name that isn't in the list from no name at all, which is null.
  return found?.[1] ?? 'reported-other';
}
