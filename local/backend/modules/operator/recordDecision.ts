import type { Ctx } from '../../core/module.ts';
import { fail, id, now, table, text, uuid } from '../../core/schema.ts';
import { operator_audit } from './operators.ts';

/** What operators have decided, and why. The same request is one decision. */
export const operator_decisions = table(
  { id, actor_id: uuid.refs('profiles', 'cascade'), request_id: uuid, wish: text, reason: text, created_at: now },
  { unique: [['actor_id', 'request_id']] },
);

interface Decision {
  /** Without one the state of what it is about has to keep it from being done twice. */
  readonly requestId?: string;
  readonly action: string;
  readonly target: string;
  readonly targetId: string;
  readonly reason: string;
}

const longestReason = 500;

/** Does it once, however often the request comes. */
export function recordDecision(
  { db, me: actor_id }: Ctx,
  { requestId: request_id = crypto.randomUUID(), reason: written, ...about }: Decision,
  decide: () => void,
): void {
  const reason = written.trim();
  if (!reason || Array.from(reason).length > longestReason) fail('VALIDATION_ERROR', '22023');
  const wish = JSON.stringify([about, reason]);
  const known = db(operator_decisions).find({ actor_id, request_id });
  if (known && known.wish !== wish) fail('IDEMPOTENCY_CONFLICT');
  if (known) return;
  decide();
  const { id: correlation_id } = db(operator_decisions).insert({ actor_id, request_id, wish, reason });
  const { action: action_type, target: target_type, targetId: target_id } = about;
  db(operator_audit).insert({ actor_id, action_type, target_type, target_id, correlation_id });
}
