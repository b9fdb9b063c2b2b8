import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, now, oneOf, table, time, uuid } from '../../core/schema.ts';
import { noteAnswered, notify } from '../notifications/notifications.ts';
import { nameOf, profiles } from '../people/profiles.ts';
import { audit_log } from './auditLog.ts';
import { communities, isMember, may, membersWho, requirePermission } from './communities.ts';
import { admit } from './founding.ts';
import { tellMember } from './tellMember.ts';

/** Wishes to join, and what came of them. */
export const community_join_requests = beyond(
  table(
    {
      community_id: uuid.pk.refs('communities', 'cascade'),
      user_id: uuid.pk.refs('profiles', 'cascade'),
      answer: oneOf('accepted', 'declined').null,
      answered_at: time.null,
      created_at: now,
    },
    { read: (request, who, db) => request.user_id === who.uid || may(db, who.uid, 'manageMembers', request) },
  ),
);

/** Everybody who may answer is told, once for each person who waits. */
export function requestToJoin(db: Database, community_id: string, user_id: string): void {
  const request = { community_id, user_id };
  if (db(community_join_requests).has({ ...request, answer: null })) return;
  const created_at = currentTime();
  db(community_join_requests).upsert({ ...request, answer: null, answered_at: null, created_at });
  const { name } = db(communities).need(community_id);
  for (const recipient_id of membersWho(db, community_id, 'manageMembers')) {
    notify(db, {
      recipient_id,
      actor_id: user_id,
      notification_type: 'community_join_request',
      category: 'system',
      title: nameOf(db, user_id),
      preview: '',
      context_kind: 'community',
      context_label: name,
      community_id,
      source_event_id: `membership-requested:${community_id}:${user_id}:${created_at}`,
    });
  }
}

/** Whoever is in waits no longer, whichever way they came. Answers whether they did. */
export function settleRequest(
  db: Database,
  { community_id, user_id }: { community_id: string; user_id: string },
  answer: 'accepted' | 'declined',
): boolean {
  const waiting = { community_id, user_id, answer: null };
  if (!db(community_join_requests).update(waiting, { answer, answered_at: currentTime() }).length) return false;
  noteAnswered(db, { notification_type: 'community_join_request', community_id, actor_id: user_id });
  return true;
}

/** Those who have waited longest come first. Without it nobody is let in who has asked to join. */
export const list_community_join_requests = beyond(
  rpc({ target_community_id: uuid }, ({ db, me }, { target_community_id: community_id }) => {
    requirePermission(db, me, 'manageMembers', community_id);
    return db(community_join_requests)
      .where({ community_id, answer: null })
      .filter(({ user_id }) => !isMember(db, community_id, user_id))
      .sort((one, other) => one.created_at.localeCompare(other.created_at))
      .map(({ user_id, created_at }) => {
        const { display_name, username, avatar_url } = db(profiles).need(user_id);
        return { user_id, display_name, username, avatar_url, created_at };
      });
  }),
);

/** Without it nobody is let in who has asked to join. */
export const answer_community_join_request = beyond(
  rpc(
    { target_community_id: uuid, target_user_id: uuid, accept: bool },
    ({ db, me }, { target_community_id: community_id, target_user_id: user_id, accept }) => {
      requirePermission(db, me, 'manageMembers', community_id);
      const answer = accept ? 'accepted' : 'declined';
      if (!settleRequest(db, { community_id, user_id }, answer)) fail('JOIN_REQUEST_ANSWERED');
      if (accept && !isMember(db, community_id, user_id)) admit(db, community_id, user_id);
      const entry = { community_id, actor_id: me, action_type: 'moderation_action', target_type: 'member' };
      db(audit_log).insert({ ...entry, target_id: user_id, reason: `Request to join ${answer}` });
      tellMember(db, { community_id, actor_id: me, recipient_id: user_id, change: answer });
    },
  ),
);
