import { useMemo } from 'react';
import { MessageComposer } from '#chat/composer/MessageComposer.tsx';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { directFileRules, removeFromConversation, uploadToConversation } from '../../files/uploadToConversation.ts';
import { sendDirect } from '../../messages/sendDirect.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

interface DirectComposerProps {
  conversation: DirectConversation;
  replyTo: WorkspaceMessage | undefined;
  onReplyTo(message: WorkspaceMessage | undefined): void;
  onTypingStart(): void;
  onTypingStop(): void;
  onEditLast(): void;
}

export function DirectComposer({ conversation, replyTo, onReplyTo, ...handlers }: DirectComposerProps) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { userId } = shell;
  const { id, participantName, acceptanceState, peerAcceptanceState } = conversation;
  const files = useMemo(
    () => ({
      upload: uploadToConversation(serviceBackend, { conversationId: id, userId }),
      removeStored: (file: Parameters<typeof removeFromConversation>[1]) =>
        void removeFromConversation(serviceBackend, file),
      files: directFileRules,
    }),
    [id, userId],
  );
  const disabledReason = () => {
    if (acceptanceState === 'pending') return t('redesign.requestAcceptBeforeReply');
    return peerAcceptanceState === 'declined' ? t('redesign.requestDeclined') : undefined;
  };
  return (
    <MessageComposer
      {...handlers}
      currentUserId={userId}
      communityId={undefined}
      channel={{ id, name: participantName }}
      files={files}
      replyToMessage={replyTo}
      replyToMember={{ displayName: replyTo?.authorId === userId ? t('composer.yourself') : participantName }}
      onCancelReply={() => onReplyTo(undefined)}
      onSendMessage={draft => sendDirect(shell, id, draft)}
      disabledReason={disabledReason()}
      canAttach
      getMicrophone={voiceDeviceService.getAudioCaptureConstraints}
      mentionSurface="dm"
    />
  );
}
