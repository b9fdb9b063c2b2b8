import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { RewardPreferences } from './rewardGrant.ts';
import { rewardService } from './rewardService.ts';

export const rewardPreferencesChanged = 'zuvan:reward-preferences-changed';

/** How the signed-in person wants to hear of their rewards; null until that is known. */
interface RewardPreferenceStore extends ReadableStore<RewardPreferences | null> {
  read(): Promise<ServiceResult>;
  /** What isn't stored leaves everything as before. */
  change(changes: Partial<RewardPreferences>): Promise<ServiceResult>;
}

export const rewardPreferences = kept('rewardPreferences', (): RewardPreferenceStore => {
  const store = createStore<RewardPreferences | null>(null);
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    async read() {
      const answer = await rewardService.readMyRewardNotifications();
      if (answer.ok) store.set(answer.data.preferences);
      return answer;
    },
    async change(changes) {
      const answer = await rewardService.setPreferences(changes);
      if (!answer.ok) return answer;
      store.update(known => known && { ...known, ...changes });
      dispatchEvent(new Event(rewardPreferencesChanged));
      return answer;
    },
  };
});
