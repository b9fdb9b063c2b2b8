import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTickets } from '#core/state/tickets.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type AdBreak, type AdBreakService, createAdBreakService } from './adBreakService.ts';

export interface ShownAdBreak extends AdBreak {
  /** Its time is over, and its film may still tell that it was seen to the end. */
  readonly isOver?: true;
}

/** What a viewer sees of the ads in one stream, and what the backend hears of that. */
export interface ViewerAds extends ReadableStore<ShownAdBreak | null> {
  /** Looks for breaks until the answer is called. */
  follow(): () => void;
  reload(): void;
  /** The film has begun. */
  reportImpression(): void;
  /** The backend hears of an end only if it knows of the beginning. Then the break is gone for good. */
  reportTerminal(kind: 'COMPLETE' | 'SKIP'): void;
  /** For a film that doesn't play. */
  dismiss(): void;
}

const pause = 30_000;
const grace = 10_000;

/** Answers the ads of one stream after another. A break that is done with doesn't come back, whatever a late answer says. */
export function createViewerAds(ads: AdBreakService) {
  const done = new Set<string>();
  /** By break: whether the backend knows that it was seen. */
  const impressions = new Map<string, Promise<boolean>>();
  const ending = new Set<string>();

  return (sessionId: string): ViewerAds => {
    const shown = createStore<ShownAdBreak | null>(null);
    const reads = createTickets();
    let timer: ReturnType<typeof setTimeout> | undefined;

    /** Shows a break as far as its time allows, and comes back when that changes. */
    function show(found: AdBreak | null): void {
      clearTimeout(timer);
      const left = found ? found.startedAtMs + found.durationMs - performance.now() : 0;
      const isAwaited = (id: string) => left > -grace && impressions.has(id);
      if (!found || done.has(found.id) || !(left > 0 || isAwaited(found.id))) {
        shown.set(null);
        return;
      }
      if (left <= 0) shown.set({ ...found, isOver: true });
      else if (shown.getSnapshot()?.id !== found.id) shown.set(found);
      timer = setTimeout(show, left > 0 ? left : left + grace, found);
    }

    async function read(): Promise<void> {
      const isCurrent = reads.take('break');
      const found = await ads.read(sessionId);
      if (isCurrent() && (found || !shown.getSnapshot()?.isOver)) show(found);
    }
    const look = () => {
      if (!document.hidden) void read();
    };
    function finish({ id }: AdBreak): void {
      done.add(id);
      if (shown.getSnapshot()?.id === id) show(null);
    }

    return {
      getSnapshot: shown.getSnapshot,
      subscribe: shown.subscribe,
      reload: () => void read(),
      follow() {
        void read();
        const interval = setInterval(read, pause);
        document.addEventListener('visibilitychange', look);
        window.addEventListener('online', look);
        return () => {
          clearInterval(interval);
          document.removeEventListener('visibilitychange', look);
          window.removeEventListener('online', look);
          reads.clear();
          show(null);
        };
      },

      reportImpression() {
        const current = shown.getSnapshot();
        if (!current || impressions.has(current.id)) return;
        const { id } = current;
        const recorded = ads.record(sessionId, id, 'IMPRESSION').then(isRecorded => {
          // The next time that the film begins it is told again.
          if (!isRecorded) impressions.delete(id);
          return isRecorded;
        });
        impressions.set(id, recorded);
      },
      async reportTerminal(kind) {
        const current = shown.getSnapshot();
        if (!current || ending.has(current.id)) return;
        ending.add(current.id);
        const wasSeen = await impressions.get(current.id);
        if (wasSeen && (await ads.record(sessionId, current.id, kind))) finish(current);
        ending.delete(current.id);
      },
      dismiss() {
        const current = shown.getSnapshot();
        if (current) finish(current);
      },
    };
  };
}

/** `use(viewerAds)(sessionId)` */
export const viewerAds = kept('viewerAds', () => createViewerAds(createAdBreakService(serviceBackend)));
