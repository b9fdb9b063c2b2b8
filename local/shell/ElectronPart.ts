import type { EventEmitter } from 'node:events';

/** The built members of one of Electron's own types: one that no longer fits it doesn't compile. */
export type ElectronPart<Whole, Different extends string = never> = Partial<
  Omit<Whole, keyof EventEmitter | Different>
>;
