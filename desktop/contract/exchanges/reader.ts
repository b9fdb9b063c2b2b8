/** Answers the value as it may be used, or null to refuse it. Never fails, whatever it is given. */
export type Reader<T> = (value: unknown) => T | null;

/** Neither null nor a list. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const hasOnlyKeys = (record: object, ...keys: string[]): boolean =>
  Object.keys(record).every(key => keys.includes(key));

export const isText = (value: unknown, longest = Number.POSITIVE_INFINITY): value is string =>
  typeof value === 'string' && value.length <= longest;

const uuid = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i;

export const isUuid = (value: unknown): value is string => isText(value) && uuid.test(value);

export const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';

export const isOneOf =
  <Word extends string | number>(...words: readonly Word[]) =>
  (value: unknown): value is Word =>
    (words as readonly unknown[]).includes(value);

/** Takes a value as it is, when it passes the test. */
export const accept =
  <T>(test: (value: unknown) => value is T): Reader<T> =>
  value =>
    test(value) ? value : null;

/** Other than `\p{Cc}`, without the C1 range. */
export const hasControlCharacter = (text: string): boolean =>
  Array.from(text).some(character => character < ' ' || character === '\x7f');
