import { useOffered } from '#core/flags/useOffered.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ThreadLine } from '#ui/people/ThreadLine.tsx';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';
import type { MessageRow } from '../rows/messageRow.ts';

interface AnswersLineProps {
  row: MessageRow;
  onOpen: (message: WorkspaceMessage) => void;
}

/** How much was said in the thread of a message; leads there. */
export function AnswersLine({ row: { message, answerers }, onOpen }: AnswersLineProps) {
  const { t } = useTranslation('messaging');
  const isOffered = useOffered('enableThreads');
  if (!isOffered || !message.thread?.replyCount) return null;
  const { replyCount, unreadCount, lastReplyAt } = message.thread;
  return (
    <ThreadLine
      members={answerers}
      replies={t('thread.replies', { count: replyCount })}
      fresh={unreadCount > 0 && t('thread.new', { count: unreadCount })}
      last={lastReplyAt && t('thread.last', { time: dateTimeService.formatMessageTime(lastReplyAt) })}
      onOpen={() => onOpen(message)}
    />
  );
}
