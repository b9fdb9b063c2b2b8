import { deriveStore } from '#core/state/deriveStore.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { friendService } from './friendService.ts';
import { partedPeople } from './partedPeople.ts';

/** The requests that wait for an answer, and how to give one. */
export const friendRequests = kept('friendRequests', ({ use }) => {
  const friends = use(friendService);
  return {
    ...deriveStore({ friends }, parts => parts.friends.requests),
    answer(requestId: string, answer: 'accept' | 'decline'): Promise<ServiceResult> {
      if (answer === 'accept') return friends.acceptFriendRequest(requestId);
      const asked = friends.getSnapshot().requests.find(({ id }) => id === requestId);
      if (asked) use(partedPeople).set(asked.userId, true);
      return friends.declineFriendRequest(requestId);
    },
  };
});
