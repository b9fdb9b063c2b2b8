/*
 * Normalizes and inspects the text as it is typed, asks the backend about a valid slug after a
 * pause, and merges both into one state. Text that fails the inspection gets its state from there.
 */
import { HANDLE_AVAILABILITY_DEBOUNCE_MS, inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { SlugAvailability } from './publicAddress.ts';
import { publicAddressService } from './publicAddressService.ts';

export type SlugState = SlugAvailability | 'CHECKING';

interface SlugAnswer {
  readonly slug: string;
  readonly state: SlugState;
  /** For an answer that never came. */
  askAgain(): void;
}

/** Whether a community can have this address, or an event of the named community. */
export function usePublicSlugAvailability(text: string, eventsCommunityId?: string): SlugAnswer {
  // The id of a community switches the check to event slugs and is also sent as their scope.
  const namespace = eventsCommunityId ? 'EVENT_SLUG' : 'COMMUNITY_SLUG';
  const { normalized: slug, valid, code } = inspectPublicSlug(text, namespace);
  const check = async () => {
    // A failed request arrives here as the data 'UNKNOWN', so the result can be marked ok
    // regardless.
    const data = await publicAddressService.checkAvailability(namespace, slug, eventsCommunityId);
    return { ok: true, data } as const;
  };
  const answer = useLoaded(valid ? slug : undefined, onceTyped(check, HANDLE_AVAILABILITY_DEBOUNCE_MS));

  // The order matters: blank text is UNKNOWN rather than a fault, and the code of the inspection
  // comes before any loaded answer.
  let state: SlugState = 'CHECKING';
  if (!text.trim()) state = 'UNKNOWN';
  else if (code !== 'OK') state = code;
  else if (answer.state === 'there') state = answer.data;
  return { slug, state, askAgain: answer.reload };
}
