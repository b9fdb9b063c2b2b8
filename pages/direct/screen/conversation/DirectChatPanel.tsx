import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { unblockUser } from '#people/relations/blocking.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { countUnreadCalls, dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { directConversations } from '../../conversations/directConversations.ts';
import { conversationChanges } from '../../messages/conversationChanges.ts';
import { directMessages } from '../../messages/directMessages.ts';
import { directPlace } from '../../messages/directPlace.ts';
import type { DirectConversation } from '../../records/directConversation.ts';
import { isMuted } from '../../records/isMuted.ts';
import { conversationTop } from '../conversationTop.ts';
import { participantOf } from '../participant.ts';
import { useMutualCommunities } from '../useMutualCommunities.ts';
import { DirectChatHeader } from './DirectChatHeader.tsx';
import type { ComposerLock } from './DirectComposer.tsx';
import { RequestCard } from './RequestCard.tsx';
import { TalkArea } from './TalkArea.tsx';
import type { Talk } from './talk.ts';
import { useDirectTyping } from './useDirectTyping.ts';

interface DirectChatPanelProps {
  conversation: DirectConversation;
  areDetailsOpen?: boolean;
  onToggleDetails?: () => void;
}

/** What two people say to each other. Another conversation needs another component: give it a `key`. */
export function DirectChatPanel({ conversation, areDetailsOpen = false, onToggleDetails }: DirectChatPanelProps) {
  const { t } = useTranslation('messaging');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { use } = shell;
  const { isBlocked } = useRelation(conversation.participantUserId);
  const { id, participantName: name, acceptanceState, peerAcceptanceState, lastReadMessageId } = conversation;
  const [search, setSearch] = useState<string>();
  const isRequest = acceptanceState === 'pending';
  // Whoever accepts writes at once. What they send waits until it is stored.
  const [isAccepting, setAccepting] = useState(false);
  const typing = useDirectTyping(conversation, !isRequest && !isBlocked);
  useEffect(() => use(directMessages).openConversation(id), [use, id]);
  const missedCalls = useShellValue(
    ({ use }) => use(dmCallHistory),
    calls => countUnreadCalls(calls, id),
  );
  const isWatched = useShellValue(
    ({ attention }) => attention,
    ({ isWindowFocused, isLeft }) => isWindowFocused && !isLeft,
  );
  useEffect(() => {
    if (isWatched && missedCalls) void use(dmCallHistory).markConversationRead(id);
  }, [use, id, isWatched, missedCalls]);

  const authors = useMemo(() => ({ nameOf: () => name, areNamed: false }), [name]);
  const markRead = useMemo(
    () => async (messageId: string) => {
      // Whoever is blocked learns of no visit.
      if (isBlocked) return;
      const answer = await use(conversationChanges).markDirectConversationRead(id, messageId);
      if (answer.ok) await use(directConversations).refresh(id);
    },
    [use, id, isBlocked],
  );
  const isEmpty = useShellValue(
    ({ use }) => use(directMessages).of(id),
    ({ status, messages }) => status === 'ready' && !messages.length,
  );
  const shared = useMutualCommunities(isEmpty && !isBlocked ? conversation.participantUserId : undefined);
  const sharedNames = shared.state === 'there' ? shared.data.map(community => community.name).join(' · ') : '';
  const isMutual = !isRequest && peerAcceptanceState === 'accepted';
  const talk: Talk = {
    place: directPlace(id),
    name,
    authors,
    lastReadMessageId,
    lastReadAt: conversation.lastReadAt,
    isRequest,
    markRead,
    isMuted: isMuted(conversation.mutedUntil),
    seenUntil: isMutual ? conversation.peerLastReadAt : undefined,
    isDeclined: peerAcceptanceState === 'declined',
    isRequested: peerAcceptanceState === 'pending',
    mutualCommunities: sharedNames || undefined,
    ...(!isRequest &&
      peerAcceptanceState === 'pending' && {
        note: `${t('redesign.requestAwaitingPeer', { name })} ${t('request.heldBack')}`,
        firstNote: t('request.first', { name }),
      }),
  };
  const findLock = (): ComposerLock | undefined => {
    if (isBlocked) {
      return {
        disabledReason: tCommon('system.unblockBeforeSending'),
        disabledActionLabel: tCommon('action.unblock'),
        onDisabledAction: () => void unblockUser(shell, participantOf(conversation)),
      };
    }
    if (isRequest && !isAccepting) return { disabledReason: t('redesign.requestAcceptBeforeReply') };
    return peerAcceptanceState === 'declined'
      ? { disabledReason: tCommon('socialError.dmRequestDeclined') }
      : undefined;
  };
  return (
    <>
      <DirectChatHeader
        conversation={conversation}
        search={search}
        onSearch={setSearch}
        areDetailsOpen={areDetailsOpen}
        onToggleDetails={onToggleDetails}
      />
      <SlotPlace slot={conversationTop} props={{}} />
      {isRequest && !isBlocked && <RequestCard conversation={conversation} onAccepting={setAccepting} />}
      <TalkArea
        talk={talk}
        search={search}
        onSearch={setSearch}
        lock={findLock()}
        typingNames={typing.names}
        onTypingStart={typing.start}
        onTypingStop={typing.stop}
      />
    </>
  );
}
