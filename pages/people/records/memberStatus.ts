import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

const words = ['online', 'idle', 'dnd', 'offline'] as const;

/** Whatever the backend calls it that isn't one of ours counts as absence. */
export const toMemberStatus = (word: unknown): WorkspaceMember['status'] =>
  words.find(known => known === word) ?? 'offline';

/** Profiles call it busy. */
export function toProfileStatus(word: unknown): 'online' | 'idle' | 'busy' | 'offline' {
  if (word === 'online' || word === 'idle') return word;
  return word === 'dnd' || word === 'busy' ? 'busy' : 'offline';
}

/** What lists show of people who have written no status. */
const emptyStatuses = ['Member', 'Friend', 'New to Corvela'];

/** What somebody has written about what they are up to, or nothing. */
export const writtenStatus = (text = ''): string => (emptyStatuses.includes(text) ? '' : text);
