import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { podcast_episode_comments } from '../audio/podcastAnswers.ts';
import { messages } from '../chat/messages.ts';
import { direct_messages } from '../direct/conversations.ts';
import { group_messages } from '../direct/groups.ts';
import { takesPartIn } from '../direct/media.ts';
import { noteAnswered, notifications, notify } from '../notifications/notifications.ts';
import { audit_log } from './auditLog.ts';
import { communities, isMember, may, membersWho } from './communities.ts';
import type { PermissionKey } from './permissions.ts';

/** What moderators don't learn of something that was said in private. */
const privateColumns = ['reporter_id', 'target_id', 'reason', 'description', 'evidence_excerpt'] as const;

/**
 * What people have told the moderators of a community, or, where it names none, the platform's safety staff alone. Without
 * it moderators see new reports once they look again.
 */
export const safety_reports = beyond(
  table(
    {
      id,
      community_id: uuid.null.refs('communities', 'cascade'),
      conversation_id: uuid.null,
      reporter_id: uuid.refs('profiles', 'cascade'),
      target_type: text,
      target_id: text,
      reason: text,
      description: text,
      evidence_excerpt: text.null,
      status: oneOf('open', 'reviewed', 'dismissed', 'action_taken').default('open'),
      reviewed_by: uuid.null.refs('profiles', 'set null'),
      reviewed_at: time.null,
      created_at: now,
      updated_at: now,
    },
    {
      read: (report, who, db) => isModerator(db, who.uid, report.community_id),
      hidden: ({ conversation_id }) => (conversation_id === null ? [] : privateColumns),
    },
  ),
);

/** In podcast communities nobody writes messages. */
const moderatorKeys = ['moderateMessages', 'moderatePodcastComments', 'moderatePodcastEpisodes'] as const;
const keysOfTarget: Partial<Record<string, readonly PermissionKey[]>> = {
  podcast_comment: ['moderateMessages', 'moderatePodcastComments'],
  podcast_episode: ['moderateMessages', 'moderatePodcastEpisodes'],
};

function isModerator(db: Database, user: string | null, community_id: string | null): boolean {
  return community_id !== null && moderatorKeys.some(key => may(db, user, key, { community_id }));
}

const mostAtOnce = 5;
const minutes = 10;
const longestExcerpt = 280;

export const submit_safety_report = rpc(
  {
    report_target_type: text,
    report_target_id: text,
    report_reason: text,
    report_description: text,
    report_community_id: uuid.null,
    report_conversation_id: uuid.null,
  },
  ({ db, me: reporter_id }, { report_community_id: community_id, ...report }) => {
    if (!mayReport(db, reporter_id, community_id, report.report_conversation_id)) fail('PERMISSION_DENIED', '42501');
    const earliest = new Date(Date.now() - minutes * 60_000).toISOString();
    const recent = db(safety_reports)
      .where({ reporter_id })
      .filter(({ created_at }) => created_at > earliest);
    if (recent.length >= mostAtOnce) fail('REPORT_RATE_LIMITED');
    const { report_target_type: type, report_target_id: source } = report;
    const isPrivate = type === 'direct_message';
    const privately = isPrivate ? (db(direct_messages).get(source) ?? db(group_messages).get(source))?.body : undefined;
    const comment = type === 'podcast_comment' ? db(podcast_episode_comments).get(source)?.body : undefined;
    const said = type === 'message' ? db(messages).get(source)?.body : (privately ?? comment);
    const told = db(safety_reports).insert({
      community_id,
      reporter_id,
      conversation_id: report.report_conversation_id,
      target_type: report.report_target_type,
      target_id: report.report_target_id,
      reason: report.report_reason,
      description: report.report_description,
      // Whoever is reported may change or delete it.
      evidence_excerpt: said?.slice(0, longestExcerpt) || null,
    });
    if (community_id && !told.conversation_id) tellModerators(db, community_id, told);
    return told;
  },
);

const notification_type = 'community_report';

/** Those who decide it: in one entry until they have read it, which doesn't say who has reported what. */
function tellModerators(db: Database, community_id: string, report: Row<typeof safety_reports>): void {
  const { id, reporter_id, target_type } = report;
  const { name } = db(communities).need(community_id);
  const keys = keysOfTarget[target_type] ?? ['moderateMessages'];
  const moderators = new Set(keys.flatMap(key => membersWho(db, community_id, key)));
  for (const recipient_id of moderators) {
    const unread = { recipient_id, community_id, notification_type, read_at: null, deleted_at: null };
    const isTold = db(notifications).update(unread, { created_at: currentTime() }).length > 0;
    if (isTold || recipient_id === reporter_id) continue;
    notify(db, {
      recipient_id,
      actor_id: null,
      notification_type,
      category: 'system',
      title: name,
      preview: '',
      context_kind: 'community',
      context_label: name,
      community_id,
      source_event_id: `membership-reported:${community_id}:${id}`,
    });
  }
}

function mayReport(db: Database, user: string, community: string | null, conversation: string | null): boolean {
  if (conversation !== null && !takesPartIn(db, conversation, user)) return false;
  if (community === null) return conversation !== null;
  return isMember(db, community, user) || db(communities).get(community)?.visibility === 'public';
}

export const list_community_report_queue = rpc(
  { target_community_id: uuid },
  ({ db, me }, { target_community_id: community_id }) => {
    if (!isModerator(db, me, community_id)) fail('PERMISSION_DENIED', '42501');
    return db(safety_reports)
      .page({ community_id }, { orderBy: 'created_at', descending: true, limit: 200 })
      .map(report =>
        report.conversation_id === null
          ? report
          : { ...report, ...Object.fromEntries(privateColumns.map(column => [column, null])) },
      );
  },
);

const nextOf = { open: ['reviewed', 'dismissed', 'action_taken'], reviewed: ['dismissed', 'action_taken'] };

export const review_community_report = rpc(
  { target_report_id: uuid, next_status: oneOf('reviewed', 'dismissed', 'action_taken'), review_reason: text },
  ({ db, me }, { target_report_id: id, next_status: status, review_reason: reason }) => {
    const report = db(safety_reports).get(id);
    if (!report?.community_id || report.conversation_id || !isModerator(db, me, report.community_id))
      return fail('PERMISSION_DENIED', '42501');
    const steps: readonly string[] = nextOf[report.status as keyof typeof nextOf] ?? [];
    if (!steps.includes(status)) fail('REPORT_TRANSITION_INVALID');
    db(audit_log).insert({
      community_id: report.community_id,
      actor_id: me,
      action_type: 'moderation_action',
      target_type: 'report',
      target_id: id,
      reason,
    });
    const time = currentTime();
    const reviewed = db(safety_reports).update(
      { id },
      { status, reviewed_by: me, reviewed_at: time, updated_at: time },
    );
    const { community_id } = report;
    const isAnyOpen = db(safety_reports).has({ community_id, status: 'open', conversation_id: null });
    if (!isAnyOpen) noteAnswered(db, { notification_type, community_id });
    return reviewed;
  },
);
