import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint, randomWord } from '../../core/secrets.ts';
import { isFoundingCommunity } from '../people/foundingBadges.ts';
import { nameOf } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { audit_log } from './auditLog.ts';
import { type Community, communities, community_members, may, membership, requirePermission } from './communities.ts';
import { community_rules_acceptances } from './joining.ts';
import { welcome } from './newMembers.ts';
import { listRules } from './settings.ts';

export const community_invites = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    code: text.unique,
    created_by: uuid.refs('profiles', 'cascade'),
    max_uses: int.null,
    uses: int.default(0),
    expires_at: time.null,
    revoked_at: time.null,
    created_at: now,
    campaign_label: text.null,
    last_used_at: time.null,
  },
  // Whoever holds the code may come in, so only its author reads it.
  { read: (invite, who, db) => invite.created_by === who.uid && may(db, who.uid, 'createInvites', invite) },
);
type Invite = Row<typeof community_invites>;

export const create_community_invite = rpc(
  {
    target_community_id: uuid,
    target_max_uses: int.null,
    target_expires_at: time.null,
    target_campaign_label: text.null,
  },
  ({ db, me }, { target_community_id: community_id, ...wishes }) => {
    requirePermission(db, me, 'createInvites', community_id);
    // A secret community invites people one by one.
    if (db(communities).get(community_id)?.visibility === 'secret') fail('PERMISSION_DENIED', '42501');
    const invite = db(community_invites).insert({
      community_id,
      code: randomWord(9),
      created_by: me,
      max_uses: wishes.target_max_uses,
      expires_at: wishes.target_expires_at,
      campaign_label: wishes.target_campaign_label,
    });
    record(db, me, 'invite_create', invite);
    return [invite];
  },
);

export const revoke_community_invite = rpc({ target_invite_id: uuid }, ({ db, me }, { target_invite_id }) => {
  const invite = db(community_invites).get(target_invite_id) ?? fail('INVITE_INVALID');
  requirePermission(db, me, 'createInvites', invite.community_id);
  if (invite.revoked_at) return [invite];
  record(db, me, 'invite_revoke', invite);
  return db(community_invites).update({ id: invite.id }, { revoked_at: currentTime() });
});

export const list_community_invite_campaigns = rpc(
  { target_community_id: uuid },
  ({ db, me }, { target_community_id: community_id }) => {
    requirePermission(db, me, 'createInvites', community_id);
    return db(community_invites)
      .where({ community_id })
      .map(({ code: _, ...invite }) => ({ ...invite, creator_name: nameOf(db, invite.created_by) }));
  },
);

/** Also answers people who haven't signed in: whoever holds the code may look. */
export const get_community_invite_founder_preview_v1 = rpc({ invite_code: text }, ({ db }, { invite_code }) => {
  const { invite, community } = findUsable(db, invite_code);
  const rules = listRules(db, community.id);
  return [
    {
      community_id: community.id,
      community_name: community.name,
      community_kind: community.kind,
      description: community.description,
      visibility: community.visibility,
      member_count: db(community_members).where({ community_id: community.id }).length,
      founding_community: isFoundingCommunity(db, community.id),
      expires_at: invite.expires_at,
      rules_enabled: community.rules_enabled,
      rules_version: community.rules_enabled ? community.rules_version : null,
      rules_digest: community.rules_enabled ? digest(rules) : null,
      published_rules: rules,
    },
  ];
});

export const accept_community_invite_with_rules = rpc(
  {
    invite_code: text,
    accepted_rules_version: text.null,
    accepted_rules_digest: text.null,
    expected_user_id: uuid,
  },
  ({ db, me: user_id }, { invite_code, accepted_rules_version: rules_version, ...args }) => {
    if (args.expected_user_id !== user_id) fail('AUTH_SUBJECT_MISMATCH', '42501');
    const { invite, community } = findUsable(db, invite_code);
    const { id: community_id } = community;
    const member = membership(db, community_id, user_id);
    if (member) return [{ ...member, acceptance_status: 'already_member' }];
    if (areApart(db, community.owner_id, user_id)) fail('INVITE_BLOCKED', '42501');
    if (community.rules_enabled) {
      const isCurrent = args.accepted_rules_digest === digest(listRules(db, community.id));
      if (!rules_version || rules_version !== community.rules_version || !isCurrent) fail('RULES_ACCEPTANCE_REQUIRED');
      db(community_rules_acceptances).upsert({ community_id, user_id, rules_version });
    }
    db(community_invites).update({ id: invite.id }, { uses: invite.uses + 1, last_used_at: currentTime() });
    record(db, user_id, 'invite_accept', invite);
    return [{ ...welcome(db, community_id, user_id), acceptance_status: 'joined' }];
  },
);

function findUsable(db: Database, code: string): { invite: Invite; community: Community } {
  const invite = db(community_invites).find({ code }) ?? fail('INVITE_INVALID');
  if (invite.revoked_at) fail('INVITE_REVOKED');
  if (invite.expires_at && invite.expires_at <= currentTime()) fail('INVITE_EXPIRED');
  if (invite.max_uses !== null && invite.uses >= invite.max_uses) fail('INVITE_EXHAUSTED');
  const community = db(communities).get(invite.community_id) ?? fail('COMMUNITY_NOT_FOUND');
  // What was shared before a community became secret must not give it away.
  if (community.visibility === 'secret') fail('INVITE_INVALID');
  return { invite, community };
}

/** Tells whether somebody has read the rules as they stand now. */
const digest = (rules: ReturnType<typeof listRules>) => fingerprint(JSON.stringify(rules));

function record(db: Database, actor_id: string, action_type: string, { id, community_id }: Invite): void {
  db(audit_log).insert({ community_id, actor_id, action_type, target_type: 'invite', target_id: id });
}
