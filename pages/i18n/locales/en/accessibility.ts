export const accessibility = {} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly accessibility: typeof accessibility;
  }
}
