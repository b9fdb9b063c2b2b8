import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockUser } from '#people/relations/blocking.ts';
import { relationTo } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { directConversations } from '../../conversations/directConversations.ts';
import { conversationChanges } from '../../messages/conversationChanges.ts';
import type { DirectConversation } from '../../records/directConversation.ts';
import { participantOf } from '../participant.ts';
import { reportParticipant } from '../reportParticipant.ts';
import './RequestCard.css';

interface RequestCardProps {
  conversation: DirectConversation;
  /** Whether the person has just accepted, and this is on its way. */
  onAccepting(isUnderway: boolean): void;
}

/** A stranger has knocked. Until the person answers, nothing of theirs is fetched and they learn of no visit. */
export function RequestCard({ conversation, onAccepting }: RequestCardProps) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { use, navigation } = shell;
  const [isBusy, setBusy] = useState(false);
  const { id, participantName: name } = conversation;

  async function answer(request: Promise<ServiceResult>, failed: string, leaves: boolean): Promise<void> {
    setBusy(true);
    const place = navigation.getSnapshot();
    const result = await request;
    if (shell.hasEnded) return;
    setBusy(false);
    if (!result.ok) return pushFailure(result.error, undefined, failed);
    // They may have gone on meanwhile.
    const isStillHere = navigation.getSnapshot() === place && !navigation.isOnTheWay();
    if (leaves && isStillHere) void navigation.open('directMessages');
    await use(directConversations).refresh(id);
  }
  async function accept(): Promise<void> {
    onAccepting(true);
    await answer(use(conversationChanges).acceptDirectMessageRequest(id), t('redesign.requestAcceptFailed'), false);
    onAccepting(false);
  }
  async function blockAndReport(): Promise<void> {
    await blockUser(shell, participantOf(conversation));
    const isBlocked = !shell.hasEnded && relationTo(shell, conversation.participantUserId).isBlocked;
    if (isBlocked) reportParticipant(shell, conversation)?.();
  }
  return (
    <section className="direct-request" aria-label={name} inert={isBusy}>
      <p>{t('redesign.requestPrivacy', { name })}</p>
      <Button kind="primary" onClick={accept}>
        {t('redesign.requestAccept')}
      </Button>
      <Button
        onClick={() =>
          answer(use(conversationChanges).setDirectConversationArchived(id), t('details.archiveFailed'), true)
        }
      >
        {t('redesign.requestDelete')}
      </Button>
      <Button kind="quiet" tone="danger" onClick={blockAndReport}>
        {t('redesign.requestBlockReport')}
      </Button>
    </section>
  );
}
