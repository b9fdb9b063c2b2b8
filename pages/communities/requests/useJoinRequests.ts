import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { type JoinRequest, joinRequestService } from './joinRequestService.ts';

export type JoinRequests = Loaded<readonly JoinRequest[]>;

/** Who would like to join, always as it is now. Without a community nobody is asked. */
export function useJoinRequests(communityId: string | undefined): JoinRequests {
  const requests = useLoaded(communityId, () => joinRequestService.list(communityId!));
  const { reload } = requests;
  useEffect(
    () => (communityId === undefined ? undefined : joinRequestService.subscribe(communityId, reload)),
    [communityId, reload],
  );
  return requests;
}
