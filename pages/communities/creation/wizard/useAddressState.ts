/*
 * Tells whether an address can be had, while it is being typed. The text is inspected locally
 * first, and only a valid slug is sent to the backend, after a pause of 350 ms. An answer is kept
 * with the question it belongs to, so it never shows for another slug.
 */
import { useEffect, useState } from 'react';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';

const answers = ['AVAILABLE', 'TAKEN', 'RESERVED', 'INVALID', 'RATE_LIMITED', 'UNKNOWN'] as const;
type Answer = (typeof answers)[number];
export type AddressState = Answer | 'CHECKING';

const pauseInTyping = 350;

async function ask(slug: string): Promise<Answer> {
  if (serviceBackend.isDemo) return 'AVAILABLE';
  const reply = await serviceBackend.getClient()?.rpc('check_public_slug_availability_v1', {
    target_namespace: 'COMMUNITY_SLUG',
    requested_slug: slug,
    scope_community_id: null,
  });
  // A missing client, a failed reply or a status that isn't in the list all become UNKNOWN.
  return answers.find(answer => answer === reply?.data?.status) ?? 'UNKNOWN';
}

/** Whether a community can have this address. `askAgain` is for an answer that never came. */
export function useAddressState(text: string): { state: AddressState; askAgain(): void } {
  const { normalized: slug, valid, code } = inspectPublicSlug(text, 'COMMUNITY_SLUG');
  const [tries, setTries] = useState(0);
  const [answer, setAnswer] = useState<{ about: string; state: Answer }>();
  // Names one question: "sky 0" becomes "sky 1" after askAgain, so the old answer no longer
  // matches and the state is CHECKING again.
  const about = `${slug} ${tries}`;
  useEffect(() => {
    if (!valid) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const state = await ask(slug).catch(() => 'UNKNOWN' as const);
      if (isCurrent) setAnswer({ about, state });
    }, pauseInTyping);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [valid, slug, about]);
  const state = code !== 'OK' ? code : answer?.about === about ? answer.state : 'CHECKING';
  return { state, askAgain: () => setTries(tries + 1) };
}
