import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { type Caller, currentTime, fail, id, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { account_restrictions } from '../account/restrictions.ts';

const programPermissions = [
  'programs.review',
  'programs.negotiate',
  'programs.verify_social',
  'programs.approve_contract',
] as const;
const permissions = [
  'support.read',
  'support.write',
  'roles.read',
  'flags.read',
  'audit.read',
  'exports.read',
  'admin.read',
  ...programPermissions,
  'products.review',
  'reports.read',
  'reports.review',
  'moderation.review',
  'finance.manage',
] as const;
export type OperatorPermission = (typeof permissions)[number];

/** What the roles of those who run the service allow. */
const roles = {
  root_owner: permissions,
  support_agent: ['support.read', 'support.write'],
  program_manager: programPermissions,
  safety_reviewer: ['moderation.review', 'reports.read', 'reports.review'],
  business_reviewer: ['products.review'],
  auditor: ['roles.read', 'flags.read', 'audit.read', 'reports.read'],
} as const satisfies Record<string, readonly OperatorPermission[]>;
type RoleKey = keyof typeof roles;

/** Who runs the service, and in which role. Nobody's row is ever deleted: it ends. */
export const operator_roles = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  role_key: oneOf(...(Object.keys(roles) as RoleKey[])),
  scope_type: oneOf('global', 'environment').default('global'),
  granted_by: uuid.null.refs('profiles', 'set null'),
  created_at: now,
  expires_at: time.null,
  revoked_at: time.null,
});

/** What operators have done. */
export const operator_audit = table({
  id,
  actor_id: uuid.null.refs('profiles', 'set null'),
  action_type: text,
  target_type: text,
  target_id: text.null,
  result: oneOf('success', 'failed', 'denied').default('success'),
  correlation_id: uuid.null,
  created_at: now,
});

const isOver = (end: string | null) => end !== null && end <= currentTime();

/** Nobody's who isn't an operator. */
export function permissionsOf(db: Database, user_id: string): ReadonlySet<OperatorPermission> {
  if (db(account_restrictions).get(user_id)) return new Set();
  const held = db(operator_roles).where({ user_id, revoked_at: null });
  return new Set(held.filter(({ expires_at }) => !isOver(expires_at)).flatMap(({ role_key }) => roles[role_key]));
}

/** Refuses everybody whom no role allows this. */
export function requireOperator(db: Database, user_id: string, permission: OperatorPermission): void {
  if (db(account_restrictions).get(user_id)) fail('ACCOUNT_INACTIVE', '42501');
  if (!permissionsOf(db, user_id).has(permission)) fail('FORBIDDEN', '42501');
}

/** In milliseconds: how long an answer may be shown. */
const life = 30_000;

/** For whom an answer to an operator was made, and until when it counts. */
export const madeForOperator = ({ me, session }: Pick<Caller, 'me' | 'session'>) => ({
  subjectId: me,
  sessionId: session,
  expiresAt: new Date(Date.now() + life).toISOString(),
});

/** Whether somebody is offered the way to the operations center. */
export const can_show_root_operations_entry_v1 = rpc({}, ({ db, me }) => permissionsOf(db, me).size > 0);
