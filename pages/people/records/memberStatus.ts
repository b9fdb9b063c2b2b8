import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

const words = ['online', 'idle', 'dnd', 'offline'] as const;

/** Whatever the backend calls it that isn't one of ours counts as absence. */
export const toMemberStatus = (word: unknown): WorkspaceMember['status'] =>
  words.find(known => known === word) ?? 'offline';
