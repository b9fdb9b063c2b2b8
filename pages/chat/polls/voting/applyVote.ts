import type { PollRecord } from '../pollRecord.ts';

/** The poll after somebody gives an option their vote or takes it back. */
export const applyVote = (poll: PollRecord, optionId: string): PollRecord => ({
  ...poll,
  options: poll.options.map(option => {
    const isChosen = option.id === optionId;
    if (!isChosen && (poll.allowMultiple || !option.votedByCurrentUser)) return option;
    const votedByCurrentUser = isChosen && !option.votedByCurrentUser;
    const voteCount = Math.max(0, option.voteCount + (votedByCurrentUser ? 1 : -1));
    return { ...option, votedByCurrentUser, voteCount };
  }),
});
