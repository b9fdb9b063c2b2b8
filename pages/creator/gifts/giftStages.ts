import { createRefresh } from '#core/realtime/createRefresh.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { GiftStage } from './giftRecords.ts';
import { giftService } from './giftService.ts';

const shortestPause = 1_000;

/** Of a backend that has no gifts yet: whoever would like to give something reads that it comes later. */
const notOpen: GiftStage = {
  barrier: 'GIFTS_NOT_OPEN',
  creatorName: '',
  goal: null,
  look: { theme: 'classic', size: 'medium', hasSound: false },
  largeGifts: [],
};

/** Null until it is known. What couldn't be read again stays as it was. */
function createGiftStage(sessionId: string): ReadableStore<GiftStage | null> {
  const stage = createStore<GiftStage | null>(null);
  const reload = createRefresh(async () => {
    const answer = await giftService.readStage(sessionId);
    if (answer.ok) stage.set(answer.data);
    else if (answer.error.code === 'NOT_OFFERED') stage.set(notOpen);
  }, shortestPause);
  return whileWatched(stage, () =>
    liveScreenShareService.subscribeToLiveShareSession(sessionId, { onGiftChange: () => void reload() }),
  );
}

/** `use(giftStages)(sessionId)` answers the same stage each time: several things on one screen show something of it. */
export const giftStages = kept('giftStages', () => {
  const stages = new Map<string, ReadableStore<GiftStage | null>>();
  return (sessionId: string) => {
    const stage = stages.get(sessionId) ?? createGiftStage(sessionId);
    stages.set(sessionId, stage);
    return stage;
  };
});
