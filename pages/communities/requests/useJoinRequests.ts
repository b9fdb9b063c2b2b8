import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { joinRequestService } from './joinRequestService.ts';

/** Who would like to join, always as it is now. Without a community nobody is asked. */
export function useJoinRequests(communityId: string | undefined) {
  const requests = useLoaded(communityId, () => joinRequestService.list(communityId!));
  const { reload } = requests;
  useEffect(
    () => (communityId === undefined ? undefined : joinRequestService.subscribe(communityId, reload)),
    [communityId, reload],
  );
  return requests;
}
