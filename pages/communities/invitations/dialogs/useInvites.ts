import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityInvite } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';

/** All links of a community; undefined while they load. */
export function useInvites(communityId: string) {
  const [asked, setAsked] = useState({});
  const [answer, setAnswer] = useState<{ communityId: string; result: ServiceResult<readonly CommunityInvite[]> }>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each request reads anew
  useEffect(() => {
    let isOver = false;
    void communityInviteService.listInvites(communityId).then(result => {
      if (!isOver) setAnswer({ communityId, result });
    });
    return () => {
      isOver = true;
    };
  }, [communityId, asked]);

  return {
    invites: answer?.communityId === communityId ? answer.result : undefined,
    reload: () => setAsked({}),
  };
}
