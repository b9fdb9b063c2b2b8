import { useRef, useState } from 'react';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import { keepRequestId } from '../contract/keepRequestId.ts';
import type { LibraryTarget } from './libraryRecords.ts';
import { type LibraryChange, libraryService } from './libraryService.ts';

/**
 * Changes the library, one thing at a time. `onSettled` reads it anew, whatever has become of the change; until it has,
 * `underWay` says what the person wants.
 */
export function useLibraryChanges(
  target: LibraryTarget | null,
  version: number | undefined,
  onSettled: () => Promise<unknown>,
) {
  const [attempt] = useState(keepRequestId);
  /** What is tried once more after an unclear end has to be the same in all, also in what the person had seen. */
  const first = useRef({ requestId: '', version: 0 });
  const [underWay, setUnderWay] = useState<LibraryChange>();
  const [refusal, setRefusal] = useState<ServiceError>();

  /** Answers the collection that it was about, if any, and nothing when the person has to wait. */
  async function change(wish: LibraryChange): Promise<ServiceResult<string | null> | undefined> {
    if (underWay || version === undefined) return undefined;
    setUnderWay(wish);
    setRefusal(undefined);
    const answer = await attempt(JSON.stringify([target, wish]), requestId => {
      if (first.current.requestId !== requestId) first.current = { requestId, version };
      return libraryService.change(target, wish, first.current.version, requestId);
    });
    if (!answer.ok) setRefusal(answer.error);
    await onSettled();
    setUnderWay(undefined);
    return answer;
  }
  return { change, underWay, refusal };
}
