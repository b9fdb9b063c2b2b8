import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { RewardPreferences } from './rewardGrant.ts';
import { type RewardService, rewardService } from './rewardService.ts';

export const rewardPreferencesChanged = 'zuvan:reward-preferences-changed';

/** How somebody wants to hear of their rewards; null until that is known. */
export interface RewardPreferenceStore extends ReadableStore<RewardPreferences | null> {
  read(): Promise<boolean>;
  /** Answers whether it was stored. Otherwise everything is as before. */
  change(changes: Partial<RewardPreferences>): Promise<boolean>;
}

export function createRewardPreferences(
  userId: string,
  service: Pick<RewardService, 'read' | 'setPreferences'> = rewardService,
): RewardPreferenceStore {
  const store = createStore<RewardPreferences | null>(null);
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    async read() {
      const answer = await service.read(userId);
      if (answer) store.set(answer.preferences);
      return answer !== null;
    },
    async change(changes) {
      const isStored = await service.setPreferences(userId, changes);
      if (!isStored) return false;
      store.update(known => known && { ...known, ...changes });
      dispatchEvent(new Event(rewardPreferencesChanged));
      return true;
    },
  };
}
