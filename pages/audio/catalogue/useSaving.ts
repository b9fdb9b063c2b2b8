import type { Loaded } from '#core/loading/useLoaded.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { audioDataSource } from './audioDataSource.ts';
import type { AudioItemType, RadioSession } from './audioRecords.ts';

type Saveable = Pick<RadioSession, 'id' | 'isSavedByCurrentUser'>;

/** Keeps an episode or a broadcast of a list for later, or no longer. People see it at once, and `refusal` if it fails. */
export function useSaving<Item extends Saveable>(
  type: AudioItemType,
  { update }: Loaded<readonly Item[]>,
  refusal?: string,
) {
  return async ({ id, isSavedByCurrentUser: wasSaved }: Saveable): Promise<void> => {
    const mark = (isSavedByCurrentUser: boolean) =>
      update(all => all.map(one => (one.id === id ? { ...one, isSavedByCurrentUser } : one)));
    mark(!wasSaved);
    const answer = await audioDataSource.setAudioItemSaved(type, id, !wasSaved);
    if (answer.ok) return;
    mark(wasSaved);
    if (refusal) pushToast(refusal, 'error');
    else pushFailure(answer.error);
  };
}
