import { findAmong } from '#core/people/findAmong.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { MemberModerationRequest } from '../moderation/memberManagementService.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { AuditLogEntry } from './auditEntry.ts';
import { auditedKinds } from './auditedKinds.ts';
import { namePerson, nameTarget } from './auditNames.ts';
import { readReason } from './readReason.ts';

interface AuditEntryRowProps {
  entry: AuditLogEntry;
  community: WorkspaceCommunity;
}

export function AuditEntryRow({ entry, community }: AuditEntryRowProps) {
  const { t } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { features } = useShell();
  const { actorId, actionType, targetType, createdAt } = entry;
  const kind = features.entriesOf(auditedKinds).find(({ targetTypes }) => targetTypes.includes(targetType));
  const actor = findAmong(community.members, actorId);
  const name = namePerson(community, actorId, t);
  return (
    <ListRow
      size="l"
      start={<MemberAvatar member={actor} displayName={actor?.displayName ?? name} size={34} />}
      title={<span title={actorId}>{name}</span>}
      mark={<Tag>{t(`audit.action.${actionType}`)}</Tag>}
      detail={
        kind ? (
          <Lazy load={kind.words} props={{ entry, nameOf: id => namePerson(community, id, t) }} waiting={'\u00a0'} />
        ) : (
          <span title={entry.targetId}>
            {[...new Set([nameTarget(entry, community, { t, tMessaging }), describeReason(entry, community, t)])]
              .filter(Boolean)
              .join(' · ')}
          </span>
        )
      }
      end={
        <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
          {dateTimeService.formatCompactDateTime(createdAt)}
        </time>
      }
    />
  );
}

const restriction = /^(ban|kick|timeout|unban|untimeout) (.+)$/su;

/** What was done to a member is written down as "timeout Ben: Too loud". The row has named them already. */
function describeReason(
  { actionType, targetId, reason }: AuditLogEntry,
  community: WorkspaceCommunity,
  t: Translator<'community'>,
): string | undefined {
  const [, action, text] = (actionType === 'moderation_action' && restriction.exec(reason ?? '')) || [];
  if (!action || !text) return reason ? readReason(reason, t) : t('audit.noReason');
  const name = `${findAmong(community.members, targetId)?.displayName}: `;
  const why = text.startsWith(name) ? text.slice(name.length) : text;
  return `${t(`audit.moderation.${action as MemberModerationRequest['action']}`)} · ${why}`;
}
