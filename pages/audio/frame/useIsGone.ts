import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Audible } from '../catalogue/audioDataSource.ts';

/**
 * Whether an episode or a broadcast that isn't in the list of its community is gone. It may as well be younger than the
 * list, or too old for it: then it is added there.
 */
export function useIsGone<Item extends Audible>(
  communityId: string,
  missingId: string | undefined,
  { update }: Pick<Loaded<readonly Item[]>, 'update'>,
  read: (id: string) => Promise<ServiceResult<Item>>,
): boolean {
  const sought = useLoaded(missingId, async () => {
    const answer = await read(missingId!);
    if (!answer.ok) return answer.error.code === 'AUDIO_NOT_FOUND' ? { ok: true, data: true } : answer;
    const isOfOther = answer.data.communityId !== communityId;
    if (!isOfOther) update(all => [answer.data, ...all.filter(({ id }) => id !== missingId)]);
    return { ok: true, data: isOfOther };
  });
  return sought.state === 'there' && sought.data;
}
