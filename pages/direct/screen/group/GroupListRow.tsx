import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { Count } from '#ui/controls/Count.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { useCallSummary } from '#voice/calls/useCallSummary.ts';
import { GroupAvatarStack } from '../../groups/GroupAvatarStack.tsx';
import { lastNewsOf } from '../../groups/lastNewsOf.ts';
import { nameLastMessage } from '../../groups/nameLastMessage.ts';
import type { GroupConversation } from '../../records/groupConversation.ts';
import { describePastCalls } from './describePastCalls.ts';
import { groupMenu } from './groupMenu.ts';

interface GroupListRowProps {
  group: GroupConversation;
  current: boolean;
  onOpen(groupId: string): void;
}

/** A group among the conversations. */
export function GroupListRow({ group, current, onOpen }: GroupListRowProps) {
  const { t, locale } = useTranslation('messaging');
  const shell = useShell();
  const summarizeCall = useCallSummary();
  const ownName = useStoreValue(shell.use(ownProfileStore), profile => profile?.displayName);
  const { id, name, lastMessage, activeCall, lastCall, unreadCount = 0 } = group;
  const isMuted = Boolean(group.mutedUntil);
  const { isBlocked } = useRelation(lastMessage?.authorId ?? '');
  const time = lastNewsOf(group);
  const hasDraft = !current && shell.use(messageDraftService).hasDraft({ directConversationId: id });
  return (
    <ListRow
      size="l"
      className="direct-group"
      start={<GroupAvatarStack name={name} photoPath={group.photoPath} people={group.memberPreview} size={42} />}
      title={name}
      detail={<EmojiText text={describeLatest()} />}
      end={
        <>
          <time dateTime={time}>{dateTimeService.formatListTime(time)}</time>
          <span className="direct-marks">
            {isMuted && <Icon name="bellOff" size="sm" title={t('redesign.muted')} />}
            {unreadCount > 0 && (
              <Count value={unreadCount} calm={isMuted} label={t('list.unreadAria', { count: unreadCount })} />
            )}
            {unreadCount === 0 && activeCall && <Tag tone="live">{t('list.live')}</Tag>}
            {unreadCount === 0 && !activeCall && hasDraft && <Tag>{t('list.draft')}</Tag>}
          </span>
        </>
      }
      unread={unreadCount > 0 && !isMuted}
      current={current}
      onClick={() => onOpen(id)}
      onContextMenu={event => {
        event.preventDefault();
        const open = { icon: 'inbox', label: t('list.openChat'), onSelect: () => onOpen(id) } as const;
        const items = [open, ...groupMenu(shell, group)];
        shell.overlays.openContextMenu(eventPoint(event), t('list.chatActionsAria', { name }), items);
      }}
    />
  );

  function describeLatest(): string {
    if (activeCall) return t(activeCall.mode === 'video' ? 'preview.videoCallActive' : 'preview.voiceCallActive');
    if (lastCall && time === lastCall.endedAt) {
      return describePastCalls({ id, name, pastCalls: [lastCall] }, shell.userId)
        .map(summarizeCall)
        .join();
    }
    if (isBlocked) return t('channel.blockedTitle');
    return lastMessage ? describe(lastMessage) : t('preview.startConversation');
  }
  function describe(last: NonNullable<GroupConversation['lastMessage']>): string {
    const { authorId, authorName } = last;
    const said = nameLastMessage(t, last);
    // Not every backend says more than the name.
    if (authorId ? authorId === shell.userId : authorName && authorName === ownName)
      return `${t('redesign.youPrefix')} ${said}`;
    return authorName ? joinLabel(authorName, said, locale) : said;
  }
}
