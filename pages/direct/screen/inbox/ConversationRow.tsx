import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { Count } from '#ui/controls/Count.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { countUnreadCalls, dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { directMessages } from '../../messages/directMessages.ts';
import type { DirectConversation } from '../../records/directConversation.ts';
import { isMuted } from '../../records/isMuted.ts';
import { useDirectTyping } from '../conversation/useDirectTyping.ts';
import { conversationMenu } from '../conversationMenu.ts';
import { participantOf } from '../participant.ts';
import { presenceStatusLabel } from '../presenceStatusLabel.ts';
import { type Preview, usePreview } from './usePreview.ts';

interface ConversationRowProps {
  conversation: DirectConversation;
  current: boolean;
  onOpen(conversationId: string): void;
}

export function ConversationRow({ conversation, current, onOpen }: ConversationRowProps) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { id, unreadCount, mutedUntil, updatedAt } = conversation;
  const person = participantOf(conversation);
  const { displayName: name } = useNames(person.userId, person);
  const latest = useStoreValue(shell.use(directMessages).of(id), ({ messages }) => messages.at(-1));
  const missedCalls = useStoreValue(shell.use(dmCallHistory), calls => countUnreadCalls(calls, id));
  const waiting = unreadCount + missedCalls;
  const verified = useVerified(person.userId);
  const { isBlocked } = useRelation(person.userId);
  const typing = useDirectTyping(conversation, current && !isBlocked && conversation.acceptanceState === 'accepted');
  const said = usePreview(conversation, latest, current);
  const isLive = said.tone === 'running';
  const preview: Preview = typing.names.length && !isLive ? { text: t('redesign.typing'), tone: 'typing' } : said;
  // What strangers send stays plain text.
  const isPlain = preview.tone !== undefined || conversation.acceptanceState === 'pending';
  const hasDraft = !current && shell.use(messageDraftService).hasDraft({ directConversationId: id });
  const isSilent = isMuted(mutedUntil);
  return (
    <ListRow
      size="l"
      className="direct-conversation"
      start={
        <MemberAvatar member={person} size={42} imageAlt="">
          {!isBlocked && (
            <Presence
              status={conversation.participantStatus}
              label={t('list.statusAria', { name, status: presenceStatusLabel(t, conversation.participantStatus) })}
            />
          )}
        </MemberAvatar>
      }
      title={name}
      mark={verified && <VerifiedBadge {...verified} size="xs" />}
      detail={
        <>
          {preview.isSeen && <Icon name="checkDouble" size="xs" title={t('redesign.seen')} />}
          {preview.icon && <Icon name={preview.icon} size="xs" />}{' '}
          {isPlain ? <span data-tone={preview.tone}>{preview.text}</span> : <EmojiText text={preview.text} />}
        </>
      }
      end={
        <>
          <time dateTime={updatedAt}>{dateTimeService.formatListTime(updatedAt)}</time>
          <span className="direct-marks">
            {isSilent && <Icon name="bellOff" size="sm" title={t('redesign.muted')} />}
            {waiting > 0 && (
              <Count value={waiting} most={9} calm={isSilent} label={t('list.unreadAria', { count: waiting })} />
            )}
            {waiting === 0 && isLive && <Tag tone="live">{t('list.live')}</Tag>}
            {waiting === 0 && !isLive && hasDraft && <Tag>{t('list.draft')}</Tag>}
          </span>
        </>
      }
      unread={unreadCount > 0 && !isSilent}
      current={current}
      onClick={() => onOpen(id)}
      onContextMenu={event => {
        event.preventDefault();
        const label = t('list.chatActionsAria', { name });
        const open = { icon: 'inbox', label: t('list.openChat'), onSelect: () => onOpen(id) } as const;
        shell.overlays.openContextMenu(eventPoint(event), label, [open, ...conversationMenu(shell, conversation)]);
      }}
    />
  );
}
