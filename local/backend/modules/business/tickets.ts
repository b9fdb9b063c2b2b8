import type { Database } from '../../core/database.ts';
import { int, json, table, text } from '../../core/schema.ts';
import { randomHex } from '../../core/secrets.ts';

/** What somebody was shown a moment ago and may go on from: the next page of a list, or a change that they prepare. */
export const business_tickets = table({
  ticket: text.pk,
  /** All that it is good for, and for whom. */
  scope: text,
  details: json<unknown>(),
  until: int,
});

/** In milliseconds. Whoever comes with a ticket that is gone hears that it was none, not that it came too late. */
const memory = 60 * 60_000;

export function issueTicket(db: Database, scope: unknown, details: unknown, until: number): string {
  db(business_tickets).delete(old => old.until < Date.now() - memory);
  const ticket = randomHex(32);
  return db(business_tickets).insert({ ticket, scope: JSON.stringify(scope), details, until }).ticket;
}

export function findTicket<Details>(db: Database, ticket: string, scope: unknown) {
  const found = db(business_tickets).get(ticket);
  return found?.scope === JSON.stringify(scope) ? { ...found, details: found.details as Details } : undefined;
}
