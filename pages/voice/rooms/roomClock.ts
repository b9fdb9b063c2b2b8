import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { isInRoom } from './isInRoom.ts';

/** Since when the person has been in their room, in milliseconds; null outside. A lost connection doesn't end it. */
export const roomClock = kept('roomClock', ({ use }) => {
  const since = createStore<number | null>(null);
  let room: string | undefined;
  return {
    getSnapshot: since.getSnapshot,
    subscribe: since.subscribe,
    start: (): (() => void) =>
      use(voiceSession).subscribe(snapshot => {
        const channelId = snapshot.roomContext?.channelId;
        const entered = channelId !== undefined && isInRoom(snapshot, channelId) ? channelId : undefined;
        if (entered === room) return;
        room = entered;
        since.set(entered === undefined ? null : Date.now());
      }),
  };
});
