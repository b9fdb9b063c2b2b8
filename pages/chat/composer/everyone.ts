import type { MentionCandidate } from '../text/mentionClient.ts';

/** Calls all who can read a channel. It stands last in the list, as nobody should do that by a slip. */
export const everyone: MentionCandidate = {
  userId: '',
  handle: 'everyone',
  displayName: '',
  rank: 3,
  noteCode: null,
};
