import { useEffect } from 'react';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { isForVoice, kindOfFiles, nameFiles, wordsForFiles } from '#chat/text/nameFiles.ts';
import { wordsOf } from '#chat/text/wordsOf.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import { directCalls } from '#voice/calls/directCalls.ts';
import { dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { findCallIn } from '#voice/calls/findCallIn.ts';
import { isMissedBy, useCallSummary } from '#voice/calls/useCallSummary.ts';
import { type LastWord, lastAuthors, lastWordOf } from '../../conversations/lastAuthors.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

/** A call moves its conversation as a message does. */
const isLastOf =
  ({ id, updatedAt }: DirectConversation) =>
  ({ conversationId, endedAt }: DirectCallRecord) =>
    conversationId === id && endedAt !== undefined && Date.parse(endedAt) >= Date.parse(updatedAt);

export interface Preview {
  readonly text: string;
  readonly icon?: IconName | undefined;
  /** A call that nobody answered or that goes on, or the other person just typing. */
  readonly tone?: 'missed' | 'running' | 'typing' | undefined;
  /** The other person has read it. */
  readonly isSeen?: boolean;
}

/** Says what was said last, or the call that came after it, in one line. */
export function usePreview(
  conversation: DirectConversation,
  latest: WorkspaceMessage | undefined,
  isOpen: boolean,
): Preview {
  const { t } = useTranslation('messaging');
  const { userId, use } = useShell();
  const lead = latest ? Date.parse(latest.createdAt) - Date.parse(conversation.updatedAt) : Number.NEGATIVE_INFINITY;
  // Only an open conversation hears of everything: of the others, the list knows better what became of a message.
  const isKnown = lead >= 0;
  const last = useLastWord(conversation, isKnown);
  const files = isKnown ? latest?.attachments : last?.files;
  const isCurrent = lead > 0 || (lead === 0 && (isOpen || latest?.deletedAt || latest?.localStatus !== 'sent'));
  const written = latest && wordsOf(latest.body);
  const text = written && isCurrent ? written : conversation.lastMessagePreview;
  const call = useStoreValue(use(dmCallHistory), calls => calls.findLast(isLastOf(conversation)));
  const running = useStoreValue(use(directCalls), state => findCallIn(state, conversation.id));
  const summarizeCall = useCallSummary();
  if (running === 'video') return { text: t('preview.videoCallActive'), icon: 'camera', tone: 'running' };
  if (running) return { text: t('preview.voiceCallActive'), icon: 'phone', tone: 'running' };
  if (call) {
    const isMissed = isMissedBy(userId, call);
    const icon = isMissed ? 'phoneMissed' : call.callType === 'video' ? 'camera' : 'phone';
    return { text: summarizeCall(call), icon, tone: isMissed ? 'missed' : undefined };
  }
  // Where the last message is gone, the list shows what was said before it.
  const isOwn = isKnown ? latest?.authorId === userId && written === text : last?.authorId === userId;
  const isGone = Boolean(isCurrent && latest?.deletedAt);
  const said = isGone ? t('channel.deletedShort') : nameFiles(t, text, files);
  if (!said) return { text: t('preview.startConversation') };
  const icon = isGone ? undefined : iconOf(text, files);
  if (!isOwn) return { text: said, icon };
  const isSent = !isKnown || latest?.localStatus === 'sent';
  const isSeen =
    !isGone && isSent && isSeenByPeer(conversation, (isKnown && latest?.createdAt) || conversation.updatedAt);
  return { text: `${t('redesign.youPrefix')} ${said}`, icon, isSeen };
}

/** For a conversation whose last message isn't at hand. What is unread the other person has written. */
function useLastWord(conversation: DirectConversation, isKnown: boolean): LastWord | undefined {
  const authors = useShell().use(lastAuthors);
  const word = lastWordOf(conversation);
  const { unreadCount, lastMessagePreview } = conversation;
  const isWanted = !isKnown && (!unreadCount || wordsForFiles.test(lastMessagePreview));
  useEffect(() => {
    if (isWanted) void authors.look(word);
  }, [authors, word, isWanted]);
  return useStoreValue(authors, known => (isWanted ? known.get(word) : undefined));
}

const icons = { image: 'image', video: 'video', file: 'paperclip' } as const;

function iconOf(text: string, files: LastWord['files']): IconName | undefined {
  if (wordsForFiles.test(text)) return icons[kindOfFiles(files) ?? 'image'];
  return isForVoice(text) ? 'microphone' : undefined;
}

function isSeenByPeer(conversation: DirectConversation, createdAt: string): boolean {
  const { acceptanceState, peerAcceptanceState, peerLastReadAt } = conversation;
  const isMutual = acceptanceState === 'accepted' && peerAcceptanceState === 'accepted';
  return isMutual && peerLastReadAt !== undefined && Date.parse(peerLastReadAt) >= Date.parse(createdAt);
}
