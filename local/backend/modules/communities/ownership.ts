import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, text, uuid } from '../../core/schema.ts';
import { audit_log } from './auditLog.ts';
import {
  communities,
  community_member_roles,
  community_members,
  type Member,
  membership,
  ownsCommunity,
  roles,
} from './communities.ts';
import { tellMember } from './tellMember.ts';

function requireOwner(db: Database, community_id: string, user: string): void {
  if (!ownsCommunity(db, community_id, user)) fail('COMMUNITY_OWNER_REQUIRED', '42501');
}

/** In place of whatever the member held before. */
function giveOnlyRole(db: Database, { id: member_id, community_id }: Member, role_id: string): void {
  db(community_member_roles).delete({ member_id });
  db(community_member_roles).insert({ member_id, role_id, community_id, is_primary: true });
  db(community_members).update({ id: member_id }, { role_id });
}

/** Whoever had the community before goes on as an admin, where there are any. */
export const transfer_community_ownership = rpc(
  {
    target_community_id: uuid,
    target_new_owner_id: uuid,
    confirmation_community_name: text,
    transfer_reason: text,
  },
  ({ db, me }, { target_community_id: id, target_new_owner_id: owner_id, ...args }) => {
    requireOwner(db, id, me);
    const { name } = db(communities).need(id);
    const next = membership(db, id, owner_id);
    if (args.confirmation_community_name !== name) fail('OWNERSHIP_NAME_MISMATCH');
    if (!next || owner_id === me) return fail('MEMBER_UNAVAILABLE');
    const own = (system_key: 'owner' | 'admin' | 'member') => db(roles).find({ community_id: id, system_key });
    giveOnlyRole(db, membership(db, id, me)!, (own('admin') ?? own('member'))!.id);
    giveOnlyRole(db, next, own('owner')!.id);
    const transferred_at = currentTime();
    db(communities).update({ id }, { owner_id, updated_at: transferred_at });
    db(audit_log).insert({
      community_id: id,
      actor_id: me,
      action_type: 'community_update',
      target_type: 'ownership_transfer',
      target_id: owner_id,
      reason: args.transfer_reason,
    });
    tellMember(db, { community_id: id, actor_id: me, recipient_id: owner_id, change: 'owned' });
    return [{ transferred_at }];
  },
);

export const delete_owned_community = rpc(
  { target_community_id: uuid },
  ({ db, me }, { target_community_id: community_id }) => {
    requireOwner(db, community_id, me);
    db(communities).delete({ id: community_id });
    return { community_id, deleted_at: currentTime() };
  },
);
