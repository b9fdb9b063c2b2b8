import { useEffect, useMemo, useState } from 'react';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { MessageEdit, MessageHighlight } from '#chat/list/messageActions.ts';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { attentionId } from '#shell/attention/attention.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { directFiles } from '../../files/directFiles.ts';
import { directMessages } from '../../messages/directMessages.ts';
import type { DirectConversation } from '../../records/directConversation.ts';
import { ConversationHeader } from './ConversationHeader.tsx';
import { createDirectActions } from './createDirectActions.ts';
import { DirectComposer } from './DirectComposer.tsx';
import { DirectTimeline } from './DirectTimeline.tsx';
import { RequestCard } from './RequestCard.tsx';
import { useDirectTyping } from './useDirectTyping.ts';

/** What two people say to each other. Another conversation needs another component: give it a `key`. */
interface ConversationProps {
  conversation: DirectConversation;
  areDetailsOpen: boolean;
  onToggleDetails(): void;
}

export function Conversation({ conversation, areDetailsOpen, onToggleDetails }: ConversationProps) {
  const shell = useShell();
  const { use, attention } = shell;
  const { id } = conversation;
  const [search, setSearch] = useState<string>();
  const [replyTo, setReplyTo] = useState<WorkspaceMessage>();
  const [edit, setEdit] = useState<MessageEdit>();
  const [highlight, setHighlight] = useState<MessageHighlight>();
  const isRequest = conversation.acceptanceState === 'pending';
  const typing = useDirectTyping(conversation, !isRequest);

  useEffect(() => {
    const close = use(directMessages).openConversation(id);
    return () => {
      attention.hide(attentionId.directMessages(id));
      close();
    };
  }, [use, attention, id]);
  const actions = useMemo(
    () =>
      createDirectActions(shell, id, {
        replyTo: setReplyTo,
        edit: setEdit,
        highlight: messageId => setHighlight({ messageId }),
      }),
    [shell, id],
  );
  return (
    <FileAddresses value={use(directFiles)}>
      <ConversationHeader
        conversation={conversation}
        search={search}
        onSearch={setSearch}
        areDetailsOpen={areDetailsOpen}
        onToggleDetails={onToggleDetails}
      />
      {isRequest && <RequestCard conversation={conversation} />}
      <DirectTimeline
        conversation={conversation}
        search={search}
        edit={edit}
        highlight={highlight}
        typingNames={typing.names}
        onLeaveHighlight={() => setHighlight(undefined)}
        actions={actions}
      />
      <DirectComposer
        conversation={conversation}
        replyTo={replyTo}
        onReplyTo={setReplyTo}
        onTypingStart={typing.start}
        onTypingStop={typing.stop}
        onEditLast={actions.onEditLast}
      />
    </FileAddresses>
  );
}
