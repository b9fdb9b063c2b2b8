import { inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { HandleAvailability, PublicHandles } from './publicHandles.ts';

const pauseInTyping = 350;

/** What the backend says of a handle once somebody has stopped typing it; nothing is asked about one that can't be. */
export function useHandleAvailability(
  text: string,
  { checkAvailability }: PublicHandles,
): { handle: string; availability: HandleAvailability | 'CHECKING' } {
  const { normalized, valid, code } = inspectPublicIdentifier(text);
  const check = async () => ({ ok: true, data: await checkAvailability(normalized) }) as const;
  const answer = useLoaded(valid ? normalized : undefined, onceTyped(check, pauseInTyping));

  let availability: HandleAvailability | 'CHECKING' = 'CHECKING';
  if (!text.trim()) availability = 'UNKNOWN';
  else if (code !== 'OK') availability = code;
  else if (answer.state === 'there') availability = answer.data;
  return { handle: normalized, availability };
}
