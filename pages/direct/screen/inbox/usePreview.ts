import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { nameFiles } from '#chat/text/nameFiles.ts';
import { wordsOf } from '#chat/text/wordsOf.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { callHistory } from '#voice/calls/callHistory.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import { useCallSummary } from '#voice/calls/useCallSummary.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

/** A call moves its conversation as a message does. */
const isLastOf =
  ({ id, updatedAt }: DirectConversation) =>
  ({ conversationId, endedAt }: DirectCallRecord) =>
    conversationId === id && endedAt !== undefined && Date.parse(endedAt) >= Date.parse(updatedAt);

/** What was said last, or the call that came after it, in one line. */
export function usePreview(
  conversation: DirectConversation,
  latest: WorkspaceMessage | undefined,
  isOpen: boolean,
): string {
  const { t } = useTranslation('messaging');
  const { userId, use } = useShell();
  const lead = latest ? Date.parse(latest.createdAt) - Date.parse(conversation.updatedAt) : Number.NEGATIVE_INFINITY;
  // Only an open conversation hears of everything: of the others, the list knows better what became of a message.
  const isCurrent = lead > 0 || (lead === 0 && (isOpen || latest?.deletedAt || latest?.localStatus !== 'sent'));
  const written = latest && wordsOf(latest.body);
  const text = written && isCurrent ? written : conversation.lastMessagePreview;
  const call = useStoreValue(use(callHistory), calls => calls.findLast(isLastOf(conversation)));
  const summarizeCall = useCallSummary();
  if (call) return summarizeCall(call);
  // Where the last message is gone, the list shows what was said before it.
  const isOwn = lead >= 0 && latest?.authorId === userId && written === text;
  const said = isCurrent && latest?.deletedAt ? t('channel.deletedShort') : nameFiles(t, text);
  if (!said) return t('preview.startConversation');
  return isOwn ? `${t('redesign.youPrefix')} ${said}` : said;
}
