import { type RefObject, useCallback, useSyncExternalStore } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { watchNearness } from '#ui/lists/useNearView.ts';

/** Somebody's picture as it is now, best address first. None of them when they have no picture, or hide it. */
interface MemberPicture {
  readonly thumbnailUrl: string | null;
  readonly url: string | null;
}

/** Knows the pictures of people by their ids. */
export interface MemberPictures {
  /** Undefined until it is known. The same record as long as nothing changes. */
  get(userId: string): MemberPicture | undefined;
  subscribe(userId: string, listener: () => void): () => void;
  /** An address didn't load: it may have ended. */
  retry(userId: string): void;
}

const source = createStore<MemberPictures | null>(null);

/** Every avatar follows these pictures until the answer is called. */
export function showMemberPictures(pictures: MemberPictures): () => void {
  source.set(pictures);
  return () => source.set(null);
}

/** How far outside the visible part of a list a face is asked for, in pixels. */
const margin = 200;

/**
 * Undefined as long as nobody knows: whatever the caller has heard may show until then. A long list asks only for the
 * faces that people see, or are about to.
 */
export function useMemberPicture(userId: string | undefined, element: RefObject<Element | null>) {
  const pictures = useStoreValue(source);
  const subscribe = useCallback(
    (listener: () => void) => {
      if (!pictures || !userId || !element.current) return () => {};
      let leave: (() => void) | undefined;
      const stopWatching = watchNearness(element.current, margin, isNear => {
        if (!isNear || leave) return;
        leave = pictures.subscribe(userId, listener);
        // It may have changed while nobody listened.
        listener();
      });
      return () => {
        stopWatching();
        leave?.();
      };
    },
    [pictures, userId, element],
  );
  const picture = useSyncExternalStore(subscribe, () => (userId ? pictures?.get(userId) : undefined));
  // Without a network nothing more arrives soon.
  const isAwaited = Boolean(pictures && userId && !picture) && navigator.onLine !== false;
  return { picture, isAwaited, retry: () => userId && pictures?.retry(userId) };
}
