import { rpc } from '../../core/module.ts';
import { fail, id, now, oneOf, table, text, uuid } from '../../core/schema.ts';

const scope = oneOf(
  'CONTENT_OWNERSHIP_DECLARATION',
  'PLATFORM_DISPLAY_LICENSE',
  'PROMOTIONAL_USAGE',
  'ADVERTISING_USAGE',
  'AI_PROCESSING',
  'AI_TRAINING',
  'THIRD_PARTY_DISTRIBUTION',
  'CLIP_CREATION',
  'CROSS_PLATFORM_DISTRIBUTION',
);
const currentPolicy = 'phase1-product-default-v1';

/** Every change of mind stays on record; the newest holds. */
export const content_right_events = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  scope,
  status: oneOf('GRANTED', 'REVOKED'),
  policy_version: text,
  created_at: now,
});

export const get_my_phase1_safety_status = rpc({}, ({ db, me }) => {
  const newest = new Map(
    db(content_right_events)
      .where({ user_id: me })
      .map(event => [event.scope, event.status]),
  );
  return { ageBand: 'UNKNOWN', consents: [...newest].map(([scope, status]) => ({ scope, status })) };
});

export const grant_my_content_right = rpc({ target_scope: scope, target_policy_version: text }, ({ db, me }, args) => {
  const { target_scope, target_policy_version: policy_version } = args;
  if (policy_version !== currentPolicy) fail('POLICY_CHANGED');
  db(content_right_events).insert({ user_id: me, scope: target_scope, status: 'GRANTED', policy_version });
});

export const revoke_my_content_right = rpc({ target_scope: scope }, ({ db, me }, args) => {
  const policy_version = currentPolicy;
  db(content_right_events).insert({ user_id: me, scope: args.target_scope, status: 'REVOKED', policy_version });
});
