/*
 * Renders one message of a channel with its author, role, time and text. A deleted message keeps
 * its header but shows a note in place of its words, and loses the mark that it was edited. The
 * role is shown unless it is the default one.
 */
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { MessageRow } from './messageRow.ts';
import './ChannelMessageItem.css';

/** One message with all that hangs on it. */
export function ChannelMessageItem({ message, member, role }: MessageRow) {
  const { t } = useTranslation('messaging');
  const { t: tFeed } = useTranslation('feed');
  // Covers a member who isn't there as well as one with an empty name, so the heading and the
  // avatar's label have something to say.
  const name = member?.displayName || tFeed('roster.profileNotLoaded');
  return (
    <article className="chat-message">
      <MemberAvatar member={member} userId={message.authorId} label={name} size={42} imageAlt="" />
      <div>
        <header>
          <strong>{name}</strong>
          {role && !role.isDefault && <b style={{ '--role': role.color }}>{role.name}</b>}
          <time dateTime={message.createdAt} data-tooltip={dateTimeService.formatFullTimestamp(message.createdAt)}>
            {dateTimeService.formatMessageTime(message.createdAt)}
          </time>
          {message.editedAt && !message.deletedAt && <small>{t('redesign.edited')}</small>}
        </header>
        {message.deletedAt ? (
          <p className="chat-message-note" data-tooltip={t('channel.deletedBody')}>
            {t('channel.deletedShort')}
          </p>
        ) : (
          <p className="chat-message-text">{message.body}</p>
        )}
      </div>
    </article>
  );
}
