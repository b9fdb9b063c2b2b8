import { useEffect } from 'react';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { nameFiles } from '#chat/text/nameFiles.ts';
import { wordsOf } from '#chat/text/wordsOf.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { answeredMessages } from '../../messages/answeredMessages.ts';
import type { DirectRow } from './directRow.ts';
import type { Authors } from './talk.ts';

interface DirectOriginalProps {
  messageId: string;
  /** Undefined when it lies further back than what is loaded. */
  loaded: DirectRow['original'];
  authors: Authors;
  onOpen(): void;
}

/** The message that another one answers, in one line. */
export function DirectOriginal({ messageId, loaded, authors, onOpen }: DirectOriginalProps) {
  const { t } = useTranslation('messaging');
  const { use, userId } = useShell();
  const answered = use(answeredMessages);
  const distant = useStoreValue(answered, known => known.get(messageId));
  const isDistant = !loaded;
  useEffect(() => {
    if (isDistant) void answered.look(messageId);
  }, [answered, isDistant, messageId]);
  useRetryWhenBack(() => isDistant && !distant && void answered.look(messageId));

  const original = loaded ?? distant;
  const author = original?.authorId === userId ? t('message.byYourself') : authors.nameOf(original?.authorId ?? '');
  const body = original?.deletedAt
    ? t('channel.deletedShort')
    : nameFiles(t, wordsOf(original?.body ?? ''), loaded?.attachments);
  return (
    <button
      type="button"
      className="direct-original"
      aria-label={original && t('message.replyJumpAria', { author, body })}
      onClick={onOpen}
    >
      <Icon name="reply" size={13} />
      {original && <b>{author}</b>}
      <span>{original ? <EmojiText text={body} /> : <Awaited>{t('message.unavailable')}</Awaited>}</span>
    </button>
  );
}
