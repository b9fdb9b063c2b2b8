import { useState } from 'react';
import { pushFailure } from '#shell/notices/socialError.ts';
import { keepRequestId } from '../contract/keepRequestId.ts';
import { useFresh } from '../contract/useFresh.ts';
import { followService } from './followService.ts';

/** Whether the signed-in person follows a business, and how many do. `change` asks for the opposite. */
export function useFollowing(organizationId: string) {
  const following = useFresh(organizationId, () => followService.read(organizationId));
  const [attempt] = useState(keepRequestId);

  async function change(): Promise<void> {
    if (following.state !== 'there') return;
    const isFollowed = !following.data.data.following;
    const answer = await attempt(`${organizationId} ${isFollowed}`, requestId =>
      followService.setFollowing(organizationId, isFollowed, requestId),
    );
    if (answer.ok) following.update(() => answer.data);
    else pushFailure(answer.error);
  }
  return { following, change };
}
