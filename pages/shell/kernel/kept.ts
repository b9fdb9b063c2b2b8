import type { Shell } from './shell.ts';

/**
 * A typed name for something that lives as long as a sign-in. It is made when somebody first asks for it, and gone with
 * the shell: nothing has to be cleared for the next person. `make` only makes. What it has to follow begins in a method
 * `start` and when a feature lists it under `keeps`.
 */
export interface Kept<Face> {
  readonly name: string;
  make(shell: Shell): Face;
}

const everyKept = new WeakSet<object>();

export function kept<Face>(name: string, make: (shell: Shell) => Face): Kept<Face> {
  const thing = { name, make };
  everyKept.add(thing);
  return thing;
}

/** Tells the name of a kept thing from the face that a service may have in its place. */
export const isKept = (what: unknown): what is Kept<unknown> =>
  typeof what === 'object' && what !== null && everyKept.has(what);
