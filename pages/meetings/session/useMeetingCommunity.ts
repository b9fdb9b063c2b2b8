import { useCommunity } from '#communities/joined/useCommunity.ts';
import type { MeetingSessionContext } from '../model/joinRequest.ts';

/** Where a meeting takes place. Guests know no more of it than its name. */
export function useMeetingCommunity(context: MeetingSessionContext | null) {
  const joined = useCommunity(context?.communityId);
  return joined ?? (context && { id: context.communityId, name: context.communityName, icon: '' });
}
