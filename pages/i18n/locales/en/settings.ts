/**
 * Exports an empty English group and still gives it a typed place in `English`.
 */
export const settings = {} as const;

/**
 * Keeps `settings` present as a member of `English` although it has no keys; an entry added to the
 * object appears in the type through `typeof`.
 */
declare module '../../catalogues/english.ts' {
  interface English {
    readonly settings: typeof settings;
  }
}
