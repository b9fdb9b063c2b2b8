import { useState } from 'react';
import { communityDiscoveryService } from '#communities/listing/communityDiscoveryService.ts';
import type { DiscoveryCommunity } from '#communities/listing/discoveryCommunity.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const mostShown = 3;

/** A few communities that let everybody in at once, read anew each time that they are shown. */
export function useFirstCommunities(isShown: boolean, onJoined: (community: DiscoveryCommunity) => void) {
  const shell = useShell();
  const found = useLoaded(isShown ? 'communities' : undefined, () => readOpenCommunities(shell.userId));
  const [joiningId, setJoiningId] = useState<string>();
  /** Asks to accept its rules first. */
  const [strictId, setStrictId] = useState<string>();
  const [hasFailed, setFailed] = useState(false);

  function note(communityId: string) {
    found.update(all =>
      all.map(one => (one.id === communityId ? { ...one, isMember: true, memberCount: one.memberCount + 1 } : one)),
    );
    const joined = found.state === 'there' && found.data.find(({ id }) => id === communityId);
    if (joined) onJoined(joined);
  }

  async function join(communityId: string): Promise<void> {
    if (joiningId) return;
    setJoiningId(communityId);
    setFailed(false);
    const answer = await communityDiscoveryService.joinFromSearch(communityId);
    if (shell.hasEnded) return;
    setJoiningId(undefined);
    if (answer.ok && answer.data !== 'requested') note(communityId);
    else if (!answer.ok && answer.error.code === 'RULES_ACCEPTANCE_REQUIRED') setStrictId(communityId);
    else setFailed(true);
  }

  return { found, joiningId, strictId, hasFailed, join, note, closeRules: () => setStrictId(undefined) };
}

async function readOpenCommunities(userId: string): Promise<ServiceResult<readonly DiscoveryCommunity[]>> {
  const listed = await communityDiscoveryService.listPublicCommunities(userId);
  if (!listed.ok) return listed;
  return { ok: true, data: listed.data.filter(({ joinPolicy }) => joinPolicy === 'open').slice(0, mostShown) };
}

export type FirstCommunities = ReturnType<typeof useFirstCommunities>;
