import { type TeamRole, teamRoles } from '#business/owner/teamRoles.ts';
import type { Database } from '../../core/database.ts';
import type { Ctx } from '../../core/module.ts';
import { fail, now, oneOf, table, uuid } from '../../core/schema.ts';

/** Who runs which business. Its members see each other. */
export const organization_members = table(
  {
    organization_id: uuid.pk.refs('business_profiles', 'cascade'),
    user_id: uuid.pk.refs('profiles', 'cascade'),
    role: oneOf(...teamRoles),
    created_at: now.beyond,
  },
  { read: ({ organization_id }, who, db): boolean => findRole(db, organization_id, who.uid) !== undefined },
);

/** Undefined for those outside the team. */
export function findRole(db: Database, organization_id: string, user_id: string | null): TeamRole | undefined {
  return user_id ? db(organization_members).find({ organization_id, user_id })?.role : undefined;
}

/** What operators decide about a business is decided by those who aren't in its team. */
export function refuseOwnBusiness({ db, me }: Ctx, organization_id: string): void {
  if (findRole(db, organization_id, me)) fail('OWN_DECISION');
}

/** In whose sign-in a page believes itself. Every procedure for those who run a business takes these. */
export const asked = { expected_subject_id: uuid, expected_session_id: uuid };

interface Asked {
  readonly expected_subject_id: string;
  readonly expected_session_id: string;
}

export function checkSession({ me, session }: Ctx, { expected_subject_id, expected_session_id }: Asked): void {
  if (expected_subject_id !== me || expected_session_id !== session) fail('SESSION_INVALID', 'PT401');
}

/** The role of whoever asks. Refuses everybody who has none of these in the business. */
export function admitMember(
  ctx: Ctx,
  args: Asked & { readonly target_organization_id: string },
  roles: readonly TeamRole[] = teamRoles,
): TeamRole {
  checkSession(ctx, args);
  const role = findRole(ctx.db, args.target_organization_id, ctx.me);
  return role && roles.includes(role) ? role : fail('FORBIDDEN', '42501');
}
