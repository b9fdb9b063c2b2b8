const schemes: string[] = [];

/** Remembers for the smoke run's report that a link wasn't opened. Nothing but its scheme is kept. */
export const noteSmokeExternalBlock = (address: string): void =>
  void schemes.push(URL.parse(address)?.protocol ?? 'invalid');

export const blockedSchemes = (): string[] => [...schemes];
