import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';

export interface MessageContentProps {
  readonly message: WorkspaceMessage;
  /** It stands in a conversation between two, not in a channel. */
  readonly isDirect: boolean;
}

/** What features add below the text of a message, each for the messages that it knows. */
export const messageContent = slot<Piece<MessageContentProps>>('messageContent');
