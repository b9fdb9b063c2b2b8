import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { friendService } from './friendService.ts';

/** The requests that wait for an answer, and how to give one. */
export const friendRequests = kept('friendRequests', ({ use }) => {
  const friends = use(friendService);
  return {
    ...deriveStore({ friends }, parts => parts.friends.requests),
    answer: (requestId: string, answer: 'accept' | 'decline') =>
      answer === 'accept' ? friends.acceptFriendRequest(requestId) : friends.declineFriendRequest(requestId),
  };
});
