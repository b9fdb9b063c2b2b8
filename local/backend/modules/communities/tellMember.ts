import type { Database } from '../../core/database.ts';
import { currentTime } from '../../core/schema.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { communities } from './communities.ts';

const noticeTypes = {
  accepted: 'community_join_answer',
  declined: 'community_join_answer',
  owned: 'community_ownership',
  promoted: 'community_promotion',
  timedOut: 'community_timeout',
  timeoutLifted: 'community_timeout',
  removed: 'community_removal',
  banned: 'community_ban',
  unbanned: 'community_ban',
} as const;

interface MembershipChange {
  community_id: string;
  /** Who decided it, where that is no secret. */
  actor_id: string | null;
  recipient_id: string;
  change: keyof typeof noticeTypes;
  safe_metadata?: Record<string, unknown>;
}

export function withdrawTimeoutNotices(db: Database, member: { community_id: string; user_id: string }): void {
  const { community_id, user_id: recipient_id } = member;
  const told = { community_id, recipient_id, notification_type: noticeTypes.timedOut, deleted_at: null };
  db(notifications).update(told, { deleted_at: currentTime() });
}

/** Tells somebody what has become of them in a community. */
export function tellMember(db: Database, { change, ...notice }: MembershipChange): void {
  const { community_id, recipient_id } = notice;
  const { name } = db(communities).need(community_id);
  notify(db, {
    ...notice,
    notification_type: noticeTypes[change],
    category: 'system',
    title: name,
    preview: '',
    context_kind: 'community',
    context_label: name,
    source_event_id: `membership-${change}:${community_id}:${recipient_id}:${currentTime()}`,
  });
}
