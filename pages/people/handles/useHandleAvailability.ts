import { useEffect } from 'react';
import { HANDLE_AVAILABILITY_DEBOUNCE_MS, inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import type { HandleAvailability, PublicHandles } from './publicHandles.ts';

/** Until a question that nobody could answer is asked again, first soon and then at leisure. */
const firstPause = 5_000;
const longPause = 30_000;

/**
 * What the backend says of a handle once somebody has stopped typing it; nothing is asked about one that can't be. Where
 * nobody could answer it asks again by itself.
 */
export function useHandleAvailability(
  text: string,
  { checkAvailability }: PublicHandles,
): { handle: string; availability: HandleAvailability | 'CHECKING'; askAgain(): void } {
  const { normalized, valid, code } = inspectPublicIdentifier(text);
  const check = async () => ({ ok: true, data: await checkAvailability(normalized) }) as const;
  const answer = useLoaded(valid ? normalized : undefined, onceTyped(check, HANDLE_AVAILABILITY_DEBOUNCE_MS));

  const { reload } = answer;
  const isOpen = answer.state === 'there' && ['UNKNOWN', 'RATE_LIMITED'].includes(answer.data);
  useEffect(() => {
    if (!isOpen) return;
    const soon = setTimeout(reload, firstPause);
    const later = setInterval(reload, longPause);
    return () => {
      clearTimeout(soon);
      clearInterval(later);
    };
  }, [isOpen, reload]);
  useRetryWhenBack(() => isOpen && reload());

  let availability: HandleAvailability | 'CHECKING' = 'CHECKING';
  if (!text.trim()) availability = 'UNKNOWN';
  else if (code !== 'OK') availability = code;
  else if (answer.state === 'there') availability = answer.data;
  return { handle: normalized, availability, askAgain: reload };
}
