import type { MouseEvent } from 'react';
import { roleDisplayName } from '#communities/rules/roleDisplayName.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { deliveryStates } from '../deliveryState.ts';
import type { MessageRow } from '../rows/messageRow.ts';
import type { MessageView } from './messageView.ts';
import type { Author } from './useAuthor.ts';
import './MessageHeading.css';

interface MessageHeadingProps {
  row: MessageRow;
  view: MessageView;
  author: Author;
  onOpenProfile: (event: MouseEvent) => void;
}

/** Who wrote it and when, and how far one's own message has got. */
export function MessageHeading({ row, view, author, onOpenProfile }: MessageHeadingProps) {
  const { t, locale } = useTranslation('messaging');
  const { message, member, role, isOwn } = row;
  const { createdAt, editedAt, deletedAt, webhookId, webhookName } = message;
  const verified = useVerified(message.authorId);
  const { word, tone } = deliveryStates[message.localStatus];
  return (
    <header className="chat-heading" data-stuck={tone !== 'calm' && word !== 'sending'}>
      <button type="button" disabled={!author.hasProfile} onClick={onOpenProfile}>
        {author.isAwaited ? <Awaited>{author.name}</Awaited> : author.name}
      </button>
      {verified && !webhookId && <VerifiedBadge {...verified} tabIndex={0} />}
      {member?.isBot && <Tag tone="info">BOT</Tag>}
      {webhookId && <Tag data-tooltip={webhookName ?? t('channel.webhook')}>WEBHOOK</Tag>}
      {role && (
        <b className="ui-of-role" style={{ '--role': role.color }}>
          {roleDisplayName(role, t)}
        </b>
      )}
      <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
        {dateTimeService.formatMessageTime(createdAt)}
      </time>
      {editedAt && !deletedAt && <small>{t('message.edited')}</small>}
      {isOwn && (
        <Quiet shown={tone !== 'calm'}>
          <small>{t('channel.you')}</small>
          {!deletedAt && view.showsReadReceipts && (
            <small data-tooltip={communityMessagingCopy(locale, 'receiptsDetails')}>
              {communityMessagingCopy(locale, 'receiptsOn')}
            </small>
          )}
          {!deletedAt && (
            <small data-tone={tone} data-tooltip={t(`deliveryHint.${word}`)}>
              {t(`delivery.${word}`)}
            </small>
          )}
        </Quiet>
      )}
    </header>
  );
}
