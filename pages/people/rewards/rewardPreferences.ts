import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { RewardPreferences } from './rewardGrant.ts';
import { rewardService } from './rewardService.ts';

export const rewardPreferencesChanged = 'zuvan:reward-preferences-changed';

/** How the signed-in person wants to hear of their rewards; null until that is known. */
interface RewardPreferenceStore extends ReadableStore<RewardPreferences | null> {
  read(): Promise<boolean>;
  /** Answers whether it was stored. Otherwise everything is as before. */
  change(changes: Partial<RewardPreferences>): Promise<boolean>;
}

export const rewardPreferences = kept('rewardPreferences', (): RewardPreferenceStore => {
  const store = createStore<RewardPreferences | null>(null);
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    async read() {
      const answer = await rewardService.read();
      if (answer) store.set(answer.preferences);
      return answer !== null;
    },
    async change(changes) {
      const isStored = await rewardService.setPreferences(changes);
      if (!isStored) return false;
      store.update(known => known && { ...known, ...changes });
      dispatchEvent(new Event(rewardPreferencesChanged));
      return true;
    },
  };
});
