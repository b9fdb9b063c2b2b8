import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { arranging } from '../channels/bringChannel.ts';
import { communityStructureService } from '../channels/communityStructureService.ts';
import { communityStore } from '../joined/communityStore.ts';
import { type Direction, isStoredCategory } from '../rules/channelCategories.ts';

/* What people do with the categories of a community. Each tells them what came of it, and answers whether it was done. */

async function change<Data>(
  shell: Shell,
  call: Promise<ServiceResult<Data>>,
  show: (data: Data) => void,
  done: () => string,
): Promise<boolean> {
  const answer = await call;
  if (shell.hasEnded) return false;
  if (!answer.ok) {
    pushFailure(answer.error);
    return false;
  }
  show(answer.data);
  pushToast(done(), 'success');
  return true;
}

export const createCategory = (shell: Shell, communityId: string, name: string): Promise<boolean> =>
  change(
    shell,
    communityStructureService.createTextCategory(
      communityId,
      name,
      shell
        .use(communityStore)
        .find(communityId)
        ?.categories.map(({ id }) => id) ?? [],
    ),
    category => void shell.use(communityStore).addCategory(communityId, category),
    () => systemText('system.categoryCreated', { name: name.trim() }),
  );

export const renameCategory = (shell: Shell, communityId: string, id: string, name: string): Promise<boolean> =>
  change(
    shell,
    communityStructureService.renameTextCategory(communityId, id, name),
    () => shell.use(communityStore).renameCategory(communityId, id, name),
    () => systemText('system.categoryRenamed'),
  );

/** Its channels move to another category. */
export const deleteCategory = (shell: Shell, communityId: string, id: string): Promise<boolean> =>
  change(
    shell,
    communityStructureService.deleteTextCategory(communityId, id),
    () => shell.use(communityStore).deleteCategory(communityId, id),
    () => systemText('system.categoryDeleted'),
  );

export const moveCategory = (shell: Shell, communityId: string, id: string, to: Direction): Promise<boolean> =>
  shell.use(arranging)(communityId, () =>
    change(
      shell,
      communityStructureService.moveTextCategory(communityId, id, to),
      () => shell.use(communityStore).moveCategory(communityId, id, to),
      () => systemText('system.categoryOrderUpdated'),
    ),
  );

/** Puts a category in the place of another, and those between them move along. */
export const bringCategory = (shell: Shell, communityId: string, id: string, placeId: string): Promise<boolean> =>
  shell.use(arranging)(communityId, async () => {
    const communities = shell.use(communityStore);
    const stored = communities.find(communityId)?.categories.filter(isStoredCategory) ?? [];
    const from = stored.findIndex(category => category.id === id);
    const to = stored.findIndex(category => category.id === placeId);
    if (from < 0 || to < 0 || from === to) return false;
    const direction = to < from ? 'up' : 'down';
    // The backend knows only single steps.
    for (let step = 0; step < Math.abs(to - from); step++) {
      const answer = await communityStructureService.moveTextCategory(communityId, id, direction);
      if (shell.hasEnded) return false;
      if (!answer.ok) {
        pushFailure(answer.error);
        return false;
      }
      communities.moveCategory(communityId, id, direction);
    }
    pushToast(systemText('system.categoryOrderUpdated'), 'success');
    return true;
  });
