import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';

interface InviteLists<Invite> {
  listInvites(communityId: string): Promise<ServiceResult<readonly Invite[]>>;
}

/** The invitations into a community, links or personal ones; undefined while they load. */
export function useInvites<Invite>(service: InviteLists<Invite>, communityId: string) {
  const [asked, setAsked] = useState({});
  const [answer, setAnswer] = useState<{ communityId: string; result: ServiceResult<readonly Invite[]> }>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each request reads anew
  useEffect(() => {
    let isOver = false;
    void service.listInvites(communityId).then(result => {
      if (!isOver) setAnswer({ communityId, result });
    });
    return () => {
      isOver = true;
    };
  }, [service, communityId, asked]);

  return {
    invites: answer?.communityId === communityId ? answer.result : undefined,
    reload: () => setAsked({}),
  };
}
