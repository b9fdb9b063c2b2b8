/*
 * Checks a typed community address: the text is inspected at once, and the backend is asked about
 * a valid slug after a pause. The result is the normalized slug with one state for both steps.
 */
import { inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { SlugAvailability } from './publicAddress.ts';
import { publicAddressService } from './publicAddressService.ts';

/**
 * In milliseconds, handed to `onceTyped` to hold the request back while somebody is typing.
 */
const pauseInTyping = 350;

export type SlugState = SlugAvailability | 'CHECKING';

/** Whether a community can have this address. `askAgain` is for an answer that never came. */
export function useSlugAvailability(text: string): { slug: string; state: SlugState; askAgain(): void } {
  const { normalized: slug, valid, code } = inspectPublicSlug(text, 'COMMUNITY_SLUG');
  const check = async () => {
    const data = await publicAddressService.checkAvailability('COMMUNITY_SLUG', slug);
    return { ok: true, data } as const;
  };
  const answer = useLoaded(valid ? slug : undefined, onceTyped(check, pauseInTyping));

  // It stays CHECKING until an answer is there. Blank text and failed inspections are settled
  // first, without the backend.
  let state: SlugState = 'CHECKING';
  if (!text.trim()) state = 'UNKNOWN';
  else if (code !== 'OK') state = code;
  else if (answer.state === 'there') state = answer.data;
  return { slug, state, askAgain: answer.reload };
}
