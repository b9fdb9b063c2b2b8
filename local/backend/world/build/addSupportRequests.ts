/*
 * Inserts seven support requests, oldest first, and gives those that are no longer open a short
 * history. A request is stored before its events, since they carry its id; the events take
 * consecutive revisions, and a last update brings the request to the revision of its newest event.
 * Times are counted back from an age in hours, so a later step subtracts more from it.
 */
import type { Services } from '../../core/module.ts';
import { support_events } from '../../modules/operator/supportDesk.ts';
import type { SupportRequest } from '../../modules/operator/supportQueue.ts';
import { support_requests } from '../../modules/support/requests.ts';
import { hoursAgo } from '../hoursFromNow.ts';
import { idOf, type PersonName } from '../people.ts';

/**
 * What a plan may set itself. A key it leaves out is left out of the insert as well.
 */
type Asked = Partial<Pick<SupportRequest, 'priority' | 'status' | 'category'>>;

/**
 * Listed from newest to oldest. A request that is not open needs an age of at least 0.5 hours, and
 * a resolved one at least 1, or the times worked out below would lie in the future.
 */
const asked: readonly [by: PersonName, hours: number, subject: string, message: string, more?: Asked][] = [
  [
    'amara',
    0.4,
    'I can’t sign in on my new phone',
    'It wants a code from the old one, which lies at the bottom of a lake. Is there another way in?',
    { category: 'Account', priority: 'high' },
  ] as const,
  [
    'hugo',
    1.1,
    'The invoice shows my old address',
    'We moved in spring. Could you write the new one on the invoice of this month?',
    { category: 'Billing' },
  ] as const,
  [
    'ines',
    2.3,
    'Screen share is black on the second monitor',
    'Everybody sees my first screen well. The second one stays black for them, since the update of last week.',
    { category: 'Voice', status: 'pending' },
  ] as const,
  [
    'pavel',
    6,
    'Не приходит код подтверждения',
    'Жду уже час, в спаме тоже пусто.',
    { category: 'Account', priority: 'high' },
  ] as const,
  [
    'oskar',
    20,
    'Please delete an old recording',
    'My grandmother sings in it, and she would rather not.',
    { category: 'Privacy', status: 'pending' },
  ] as const,
  [
    'leyla',
    27,
    'Faturaya vergi numarası eklemek istiyorum',
    'Muhasebecim soruyor. Nereden ekleyebilirim?',
    { category: 'Billing', priority: 'low', status: 'resolved' },
  ] as const,
  [
    'chloe',
    50,
    'An event reminder came one hour late',
    'I live in another time zone than the choir. We had sung half the programme by then.',
    { category: 'Events', priority: 'low', status: 'closed' },
  ] as const,
];

/** What people have asked of support lately. Deniz looks into the black screen. */
export function addSupportRequests({ db }: Services): void {
  for (const [by, hours, subject, message, more] of asked.toReversed()) {
    const created_at = hoursAgo(hours);
    // A plan without a status counts as open here, though the insert gets only what the plan
    // itself holds.
    const status = more?.status ?? 'open';
    const request = db(support_requests).insert({
      user_id: idOf(by),
      subject,
      message,
      ...more,
      created_at,
      updated_at: created_at,
      resolved_at: status === 'resolved' ? hoursAgo(hours - 1) : null,
    });
    // Nobody has taken up an open request, so it gets neither events nor an assignee.
    if (status === 'open') continue;
    const actor_id = idOf('deniz');
    // Shared by all events of one request, which therefore carry the same correlation id.
    const begin = { request_id: request.id, actor_id, correlation_id: crypto.randomUUID() };
    const happened = [
      { event_type: 'assignment_changed', reason_code: 'support.assignment', assignee_after: actor_id },
      { event_type: 'status_changed', reason_code: 'support.status', status_before: 'open', status_after: status },
      ...(by === 'ines'
        ? [
            {
              event_type: 'internal_note',
              reason_code: 'support.note',
              body: 'The same graphics driver as last week.',
            } as const,
          ]
        : []),
    ] as const;
    for (const [at, event] of happened.entries()) {
      // Counting starts at 2, which leaves 1 to the request as it was first inserted. The number
      // also keeps the idempotency keys of one request apart.
      const revision = at + 2;
      db(support_events).insert({
        ...begin,
        ...event,
        revision,
        idempotency_key: `demo:${request.id}:${revision}`,
        wish: '',
        created_at: hoursAgo(hours - 0.2 - at * 0.1),
      });
    }
    // Must agree with the last event: two events end at revision 3, three at revision 4. For the
    // request of 2.3 hours ago the events fall 2.1, 2.0 and 1.9 hours ago, and this change 1.8.
    db(support_requests).update(
      { id: request.id },
      { assignee_id: actor_id, revision: happened.length + 1, updated_at: hoursAgo(hours - 0.5) },
    );
  }
}
