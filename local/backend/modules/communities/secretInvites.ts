import { users } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint, randomWord } from '../../core/secrets.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { isFoundingCommunity } from '../people/foundingBadges.ts';
import { profiles } from '../people/profiles.ts';
import { hasBlocked } from '../people/relations.ts';
import { communities, community_members, isMember, may } from './communities.ts';
import { welcome } from './newMembers.ts';
import { listRules } from './settings.ts';

const hour = 3_600_000;
const warnings = [
  'Nobody outside knows that this community exists. Keep it that way.',
  'Members may still take pictures of what you write.',
];
const warningVersion = '1';

/** For one person, once. Only a fingerprint of the code is kept. */
export const secret_community_invites = table({
  id,
  community_id: uuid.refs('communities', 'cascade'),
  fingerprint: text.unique,
  recipient_id: uuid.refs('profiles', 'cascade'),
  expires_at: time,
  accepted_at: time.null,
  revoked_at: time.null,
  created_at: now,
});

const fingerprintOf = (code: string) => fingerprint(code);

/** Stands in the inbox of the person invited, for whom the id is as good as the code. */
const sourceOf = (invite: string) => `secret-community-invite:${invite}`;

const describe = (db: Database, invite: Row<typeof secret_community_invites>) => ({
  id: invite.id,
  recipientUsername: db(profiles).get(invite.recipient_id)?.username ?? '',
  expiresAt: invite.expires_at,
  acceptedAt: invite.accepted_at,
  revokedAt: invite.revoked_at,
});

function requireInviter(db: Database, me: string, community_id: string): void {
  if (!may(db, me, 'createInvites', { community_id })) fail('SECRET_INVITE_FORBIDDEN', '42501');
}

export const create_secret_community_invite = rpc(
  { target_community_id: uuid, recipient_username: text },
  ({ db, me }, { target_community_id: community_id, recipient_username }) => {
    requireInviter(db, me, community_id);
    const recipient =
      db(profiles).find({ username: recipient_username.toLowerCase() }) ?? fail('SECRET_INVITE_RECIPIENT_NOT_FOUND');
    if (isMember(db, community_id, recipient.id)) fail('SECRET_INVITE_RECIPIENT_ALREADY_MEMBER');
    const code = randomWord(24);
    const invite = db(secret_community_invites).insert({
      community_id,
      fingerprint: fingerprintOf(code),
      recipient_id: recipient.id,
      expires_at: new Date(Date.now() + hour).toISOString(),
    });
    const answer = { ...describe(db, invite), code };
    // Nobody learns that they were blocked.
    if (hasBlocked(db, recipient.id, me)) return answer;
    notify(db, {
      recipient_id: recipient.id,
      actor_id: me,
      notification_type: 'secret_community_invite',
      category: 'system',
      title: 'Secret community invitation',
      preview: '',
      context_kind: 'secret_community_invite',
      context_label: db(communities).need(community_id).name,
      source_event_id: sourceOf(invite.id),
    });
    return answer;
  },
);

export const list_secret_community_invites = rpc(
  { target_community_id: uuid },
  ({ db, me }, { target_community_id: community_id }) => {
    requireInviter(db, me, community_id);
    const invites = db(secret_community_invites).where({ community_id });
    return invites.reverse().map(invite => describe(db, invite));
  },
);

export const revoke_secret_community_invite = rpc(
  { target_invite_id: uuid },
  ({ db, me }, { target_invite_id: id }) => {
    const invite = db(secret_community_invites).get(id) ?? fail('SECRET_INVITE_INVALID');
    requireInviter(db, me, invite.community_id);
    db(secret_community_invites).update({ id }, { revoked_at: invite.revoked_at ?? currentTime() });
    db(notifications).delete({ source_event_id: sourceOf(id) });
    return true;
  },
);

export const get_secret_invite_founder_preview_v1 = rpc({ raw_credential: text }, ({ db, me }, { raw_credential }) => {
  const { invite, community } = findUsable(db, me, raw_credential);
  return {
    ok: true,
    communityName: community.name,
    communityKind: community.kind,
    description: community.description,
    memberCount: db(community_members).where({ community_id: community.id }).length,
    foundingCommunity: isFoundingCommunity(db, community.id),
    expiresAt: invite.expires_at,
    warnings,
    warningVersion,
    rules: listRules(db, community.id),
    rulesVersion: community.rules_version,
    verification: { emailVerified: hasConfirmedEmail(db, me), accountSuspended: false },
  };
});

export const accept_secret_community_invite = rpc(
  {
    raw_credential: text,
    accepted_warning_version: text.null,
    accepted_rules_version: text.null,
    accepted_warnings: bool,
    accepted_rules: bool,
  },
  ({ db, me }, args) => {
    const { invite, community } = findUsable(db, me, args.raw_credential);
    if (!hasConfirmedEmail(db, me)) fail('EMAIL_VERIFICATION_REQUIRED');
    if (!args.accepted_warnings || args.accepted_warning_version !== warningVersion) {
      fail('SECRET_WARNING_ACCEPTANCE_REQUIRED');
    }
    if (!args.accepted_rules || args.accepted_rules_version !== community.rules_version) {
      fail('COMMUNITY_RULES_ACCEPTANCE_REQUIRED');
    }
    db(secret_community_invites).update({ id: invite.id }, { accepted_at: currentTime() });
    db(notifications).delete({ source_event_id: sourceOf(invite.id) });
    welcome(db, community.id, me);
    return { ok: true, communityId: community.id, status: 'joined' };
  },
);

/** For anybody else the invitation doesn't exist. */
function findUsable(db: Database, recipient_id: string, code: string) {
  const invite =
    db(secret_community_invites).find({ fingerprint: fingerprintOf(code), recipient_id }) ??
    db(secret_community_invites).find({ id: code, recipient_id }) ??
    fail('SECRET_INVITE_INVALID');
  const community = db(communities).get(invite.community_id);
  if (!community || invite.accepted_at || invite.revoked_at) return fail('SECRET_INVITE_INVALID');
  if (invite.expires_at <= currentTime()) fail('SECRET_INVITE_EXPIRED');
  return { invite, community };
}

const hasConfirmedEmail = (db: Database, user: string) => Boolean(db(users).get(user)?.email_confirmed_at);
