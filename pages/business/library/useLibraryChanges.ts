import { useRef, useState } from 'react';
import { isUnclear, keepRequestId } from '#core/backend/keepRequestId.ts';
import type { ServiceFailure, ServiceResult } from '#core/values/serviceResult.ts';
import type { ProductLibraryTargetRef } from './libraryRecords.ts';
import { type LibraryChange, productLibraryService } from './productLibraryService.ts';

/**
 * Changes the library, one thing after the other. `onSettled` reads it anew, whatever has become of the change, and
 * answers its version, on which the next one builds. Until then `wishes` says what the person wants.
 */
export function useLibraryChanges(
  target: ProductLibraryTargetRef | null,
  version: number | undefined,
  onSettled: () => Promise<number | undefined>,
) {
  const [attempt] = useState(keepRequestId);
  /** What is tried once more after an unclear end has to be the same in all, also in what the person had seen. */
  const first = useRef({ requestId: '', version: 0 });
  const queue = useRef<{ last: Promise<unknown>; version: number }>({ last: Promise.resolve(), version: 0 });
  const [wishes, setWishes] = useState<readonly LibraryChange[]>([]);
  const [refusal, setRefusal] = useState<ServiceFailure & { readonly wish: LibraryChange }>();

  async function send(wish: LibraryChange, seen: number): Promise<ServiceResult<string | null>> {
    const answer = await attempt(JSON.stringify([target, wish]), async requestId => {
      if (first.current.requestId !== requestId) first.current = { requestId, version: seen };
      const { version } = first.current;
      const taken = await productLibraryService.change(target, wish, version, requestId);
      if (taken.ok || taken.error.code !== 'VARIANT_UNAVAILABLE' || !target) return taken;
      // It was saved once in a variant that its business has withdrawn. The product is still there.
      return productLibraryService.change({ ...target, variantId: null }, wish, version, requestId);
    });
    if (!answer.ok) setRefusal({ ...answer, wish });
    queue.current.version = (await onSettled()) ?? queue.current.version;
    setWishes(all => all.filter(one => one !== wish));
    return answer;
  }
  /** Answers the collection that it was about, if any, and nothing while the library isn't known. */
  async function change(wish: LibraryChange): Promise<ServiceResult<string | null> | undefined> {
    if (version === undefined) return undefined;
    if (!wishes.length) setRefusal(undefined);
    setWishes(all => [...all, wish]);
    const turn = queue.current.last.then(() => send(wish, Math.max(version, queue.current.version)));
    queue.current.last = turn;
    return turn;
  }
  /**
   * What ended unclear is sent once more, and what is answered to it is answered. After a refusal it is enough to see how
   * things stand now.
   */
  async function retry() {
    setRefusal(undefined);
    if (refusal && isUnclear(refusal)) return change(refusal.wish);
    await onSettled();
    return undefined;
  }
  return { change, wishes, refusal, retry };
}
