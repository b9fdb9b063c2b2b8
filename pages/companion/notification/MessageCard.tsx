import { type FormEvent, useEffect, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { nameFiles } from '#direct/screen/nameFiles.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { ConversationNews } from './news.ts';
import './MessageCard.css';

interface MessageCardProps {
  news: ConversationNews;
  /** The person points at the card or writes in it. */
  onHold(isHeld: boolean): void;
  onOpen(): void;
  onClose(): void;
  /** False: the text is still theirs. */
  onReply(text: string): Promise<boolean>;
}

export function MessageCard({ news: { person, messages }, onHold, onOpen, onClose, onReply }: MessageCardProps) {
  const { t } = useTranslation('messaging');
  const { t: tNotifications } = useTranslation('notifications');
  const { t: tFeed } = useTranslation('feed');
  const showsWords = useStoreValue(settingsService, settings => settings.notificationSettings.showMessagePreview);
  const [text, setText] = useState('');
  const [isPointedAt, setPointedAt] = useState(false);
  const [isSending, setSending] = useState(false);
  const isHeld = isPointedAt || text !== '';
  useEffect(() => onHold(isHeld), [isHeld, onHold]);
  const time = messages.at(-1)?.createdAt;

  async function reply(event: FormEvent) {
    event.preventDefault();
    if (!text.trim() || isSending) return;
    setSending(true);
    if (await onReply(text.trim())) setText('');
    setSending(false);
  }
  return (
    <article
      className="companion-card"
      aria-label={person.displayName}
      onPointerEnter={() => setPointedAt(true)}
      onPointerLeave={() => setPointedAt(false)}
    >
      <MemberAvatar member={person} size={40} imageAlt="" />
      <div aria-live="polite">
        <h1>
          {person.displayName}
          {time && <time dateTime={time}>{dateTimeService.formatListTime(time)}</time>}
        </h1>
        {showsWords ? (
          messages.map(message => <p key={message.id}>{nameFiles(t, message.text) || t('redesign.photo')}</p>)
        ) : (
          <p>{tNotifications('desktop.dmReceived.hidden')}</p>
        )}
      </div>
      <IconButton size="s" icon="close" label={tNotifications('desktop.dismiss')} onClick={onClose} />
      <form onSubmit={reply}>
        <input
          value={text}
          aria-label={t('composer.placeholder', { name: person.displayName })}
          placeholder={`${t('redesign.reply')}…`}
          onChange={event => setText(event.target.value)}
        />
        <Button kind="quiet" size="s" onClick={onOpen}>
          {tFeed('homeRails.open')}
        </Button>
      </form>
    </article>
  );
}
