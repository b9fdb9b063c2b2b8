import { type SubmitEvent, useEffect, useState } from 'react';
import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { nameFiles } from '#chat/text/nameFiles.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { ConversationNews } from './news.ts';
import './MessageCard.css';

interface MessageCardProps {
  conversationId: string;
  news: ConversationNews;
  /** The person points at the card or writes in it. */
  onHold(isHeld: boolean): void;
  onOpen(): void;
  onClose(): void;
  /** False: the text is still theirs. */
  onReply(text: string): Promise<boolean>;
}

export function MessageCard({ conversationId, news, onHold, onOpen, onClose, onReply }: MessageCardProps) {
  const { person, messages } = news;
  const { t } = useTranslation('messaging');
  const { t: tNotifications } = useTranslation('notifications');
  const { t: tFeed } = useTranslation('feed');
  const showsWords = useStoreValue(settingsService, settings => settings.notificationSettings.showMessagePreview);
  const drafts = useShell().use(messageDraftService);
  const place = { directConversationId: conversationId };
  const [earlier] = useState(() => drafts.getDraft(place)?.text);
  const [text, setText] = useState('');
  const [isPointedAt, setPointedAt] = useState(false);
  const [isSending, setSending] = useState(false);
  const isHeld = isPointedAt || text !== '';
  useEffect(() => onHold(isHeld), [isHeld, onHold]);
  const time = messages.at(-1)?.createdAt;

  /** In the conversation people go on with it: the card may go at any moment. */
  const keep = (answer: string) => drafts.saveDraft(place, [earlier, answer].filter(Boolean).join('\n'));

  async function reply(event: SubmitEvent) {
    event.preventDefault();
    if (!text.trim() || isSending) return;
    setSending(true);
    // The window goes as soon as it is sent.
    keep('');
    if (await onReply(text.trim())) setText('');
    else keep(text);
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
          messages.map(message => <p key={message.id}>{nameFiles(t, message.text) || t('message.photoOrVideo')}</p>)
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
          readOnly={isSending}
          onChange={({ target }) => {
            setText(target.value);
            keep(target.value);
          }}
        />
        <Button kind="quiet" size="s" onClick={onOpen}>
          {tFeed('homeRails.open')}
        </Button>
      </form>
    </article>
  );
}
