import type { Ctx } from '../../core/module.ts';
import { fail, json, table, text, uuid } from '../../core/schema.ts';
import { digestOf } from './replies.ts';

/** What has been done already, so that it isn't done again when the same request comes twice. */
export const business_requests = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  request_id: uuid.pk,
  /** Tells whether it is the same that is asked for. */
  wish: text,
  applied: json<unknown>().null,
});

interface Asked {
  readonly target_request_id: string;
  /** Whoever has signed in again may still repeat a request. */
  readonly expected_session_id?: string;
  readonly target_expected_session_id?: string;
}

/** Does it once, however often the request comes, and answers each time what was done the first. */
export function writeOnce<Applied>(
  { db, me: user_id }: Ctx,
  { target_request_id: request_id, expected_session_id: _, target_expected_session_id: __, ...given }: Asked,
  write: () => Applied,
  refusal = 'IDEMPOTENCY_CONFLICT',
): Applied {
  const wish = digestOf(given);
  const earlier = db(business_requests).find({ user_id, request_id });
  if (earlier && earlier.wish !== wish) fail(refusal);
  if (earlier) return earlier.applied as Applied;
  const applied = write();
  db(business_requests).insert({ user_id, request_id, wish, applied });
  return applied;
}
