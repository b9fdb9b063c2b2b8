import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, table, text, time, uuid } from '../../core/schema.ts';

/** Before some decisions operators confirm once more that it is they. Each confirmation is good for one decision. */
export const privileged_step_ups = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  action_key: text,
  created_at: now,
  confirmed_at: time.null,
  used_at: time.null,
});

export const create_privileged_step_up = rpc(
  { action_key: text },
  ({ db, me: user_id }, { action_key }) => db(privileged_step_ups).insert({ user_id, action_key }).id,
);

/** Every sign-in here counts as one with a second factor. */
export const confirm_privileged_step_up = rpc({ challenge_id: uuid }, ({ db, me: user_id }, { challenge_id: id }) => {
  const waiting = { id, user_id, confirmed_at: null };
  return db(privileged_step_ups).update(waiting, { confirmed_at: currentTime() }).length === 1;
});

export function spendStepUp(db: Database, user_id: string, action_key: string, id: string | null): void {
  const challenge = id === null ? undefined : db(privileged_step_ups).find({ id, user_id, action_key, used_at: null });
  if (!challenge?.confirmed_at) fail('STEP_UP_REQUIRED');
  db(privileged_step_ups).update({ id: challenge.id }, { used_at: currentTime() });
}
