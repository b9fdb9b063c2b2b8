import { type KeyboardEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { beginAtEnd } from '#ui/fields/beginAtEnd.ts';
import { WrittenText } from '#ui/fields/WrittenText.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { type ThreadMessage, type ThreadRecord, threadService } from '../threadService.ts';
import { threadDrafts } from './threadDrafts.ts';

interface ThreadReplyBoxProps {
  thread: ThreadRecord;
  authorId: string;
  canSend: boolean;
  longestText: number;
  onSent: (reply: ThreadMessage) => void;
}

/** So close to the longest text the writer is told how much room is left. */
const countedRoom = 200;

export function ThreadReplyBox({ thread, authorId, canSend, longestText, onSent }: ThreadReplyBoxProps) {
  const { t, locale } = useTranslation('messaging');
  const { use } = useShell();
  const drafts = use(threadDrafts);
  const [text, setText] = useState(() => drafts.read(thread.id));
  const [isSending, setSending] = useState(false);
  const room = longestText - text.length;
  const isOpen = canSend && !thread.archivedAt;
  const canSubmit = isOpen && !isSending && text.trim() !== '' && room >= 0;
  const hint = thread.archivedAt
    ? t('refusal.THREAD_ARCHIVED')
    : communityMessagingCopy(locale, canSend ? 'threadReply' : 'threadReadOnly');

  function write(next: string) {
    drafts.keep(thread.id, next);
    setText(next);
  }
  async function send() {
    if (!canSubmit) return;
    setSending(true);
    const answer = await use(threadService).sendMessage({ thread, authorId, body: text, canSend });
    setSending(false);
    if (!answer.ok) {
      pushFailure(answer.error);
      return;
    }
    // Only what was sent goes: the panel may have been closed and opened again, and something new begun.
    if (drafts.read(thread.id) === text) write('');
    onSent(answer.data);
  }
  function sendOnEnter(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    void send();
  }
  return (
    <div className="chat-thread-box">
      <WrittenText
        ref={beginAtEnd}
        rows={2}
        disabled={!isOpen}
        readOnly={isSending}
        aria-label={hint}
        placeholder={hint}
        value={text}
        onChange={event => write(event.target.value)}
        onKeyDown={sendOnEnter}
      />
      {room < countedRoom && <output data-is-over={room < 0}>{room}</output>}
      <IconButton icon="send" label={t('companion.send')} disabled={!canSubmit} onClick={() => void send()} />
    </div>
  );
}
