import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import type { ShownFilter } from './EventFilters.tsx';

const coming = ['going', 'maybe', 'waitlisted', 'pending_approval'];

const tests: Partial<Record<ShownFilter, (event: CommunityEvent, userId: string) => boolean>> = {
  upcoming: () => true,
  going: ({ currentUserRsvp = '' }) => coming.includes(currentUserRsvp),
  invites: ({ inviteStatus }) => inviteStatus === 'pending',
};

/** Which of one's own events a list would hold that can't be read now. Nothing for lists of what others plan. */
export function chooseKnown(
  own: readonly CommunityEvent[],
  { filter, search, userId }: { filter: ShownFilter; search: string; userId: string },
): readonly CommunityEvent[] {
  const fits = tests[filter];
  const words = toPlainLetters(search.trim());
  return fits ? own.filter(event => fits(event, userId) && toPlainLetters(event.title).includes(words)) : [];
}

/** What everybody plans can fill a list before one's own next events come: those that begin after its end are added. */
export function addOwnLater(
  listed: readonly CommunityEvent[],
  own: readonly CommunityEvent[],
): readonly CommunityEvent[] {
  const end = listed.at(-1)?.startsAt ?? '';
  return [...listed, ...own.filter(({ id, startsAt }) => startsAt >= end && !listed.some(one => one.id === id))];
}
