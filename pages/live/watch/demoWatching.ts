/*
 * Plays the part of watching without any media connection. The state begins as loading, and start
 * looks up the stream and joins as a viewer, after which the phase is live or unavailable. Screen
 * and camera stay null throughout.
 */
import { createStore } from '#core/state/store.ts';
import { type LiveScreenShareService, liveScreenShareService } from '../shares/liveScreenShareService.ts';
import type { LiveWatching } from './liveWatching.ts';
import type { LiveWatch } from './parts/watchFacts.ts';

type Shares = Pick<LiveScreenShareService, 'getVisibleLiveShareById' | 'joinAsViewer' | 'leaveAsViewer'>;

/**
 * Every later state is spread from this one, so nothing is carried over from an earlier attempt.
 */
const opening: LiveWatch = {
  session: null,
  queue: null,
  joinErrorCode: null,
  adRevision: 0,
  phase: 'loading',
  screen: null,
  camera: null,
  isSimulated: true,
};

/** The same for whoever tries the application without a backend: nobody sends a picture there. */
export const createDemoWatching =
  (shares: Shares = liveScreenShareService) =>
  (id: string): LiveWatching => {
    const watch = createStore(opening);
    async function open(): Promise<void> {
      const [found, viewers] = await Promise.all([shares.getVisibleLiveShareById(id), shares.joinAsViewer(id)]);
      if (!found.ok) return watch.set({ ...opening, phase: 'unavailable' });
      // If joining fails, the stream is still shown, with the count from its own record.
      const viewerCount = viewers.ok ? viewers.data : found.data.viewerCount;
      watch.set({ ...opening, phase: 'live', session: { ...found.data, viewerCount } });
    }
    return {
      getSnapshot: watch.getSnapshot,
      subscribe: watch.subscribe,
      start() {
        void open();
        // Leaves as a viewer when the screen stops watching.
        return () => void shares.leaveAsViewer(id);
      },
      retry: () => void open(),
      leaveQueue: async () => true,
      setVolume() {},
    };
  };
