import { useEffect, useEffectEvent } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Audible } from '../catalogue/audioDataSource.ts';

/** What the backend answers of something that isn't there for this person, or of an id that a cut-off link has left. */
const refusals: readonly unknown[] = [400, 403, 404];

/**
 * Whether an episode or a broadcast that isn't in the list of its community is gone. It may as well be younger than the
 * list, or too old for it: then it is added there.
 *
 * Nobody is led twice to what is gone: whoever leaves the community from there comes back to its podcast or station itself.
 */
export function useIsGone<Item extends Audible>(
  topic: 'podcastEpisode' | 'radioSession',
  communityId: string,
  missingId: string | undefined,
  { update }: Pick<Loaded<readonly Item[]>, 'update'>,
  read: (id: string) => Promise<ServiceResult<Item>>,
): boolean {
  const { memory } = useShell().use(communityStore);
  const sought = useLoaded(missingId, async () => {
    const answer = await read(missingId!);
    if (!answer.ok) return refusals.includes(answer.error.status) ? { ok: true, data: true } : answer;
    const isOfOther = answer.data.communityId !== communityId;
    if (!isOfOther) update(all => [answer.data, ...all.filter(({ id }) => id !== missingId)]);
    return { ok: true, data: isOfOther };
  });
  const isGone = sought.state === 'there' && sought.data;
  const leave = useEffectEvent(() => {
    // A link may lead them to another one.
    if (isGone && memory.recall(topic, communityId) === missingId) memory.remember(topic, communityId, null);
  });
  useEffect(() => () => leave(), []);
  return isGone;
}
