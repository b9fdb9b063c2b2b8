import { keysOf } from './keysOf.ts';

/** Whether a record has all these members already, each with the very same value. */
export const hasMembers = <Known extends object>(known: Known, members: Partial<Known>): boolean =>
  keysOf(members).every(name => known[name] === members[name]);
