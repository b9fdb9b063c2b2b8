import type { MouseEvent } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceAttachment, WorkspaceMessage } from '../history/workspaceMessage.ts';
import type { JumpTarget } from '../messages/jumpTarget.ts';

/** A message in change, with the text to go on from. */
export interface MessageEdit {
  readonly messageId: string;
  readonly text: string;
}

/** A message that somebody was led to. A new record for each time, as they may have scrolled away meanwhile. */
export interface MessageHighlight {
  readonly messageId: string;
}

/** What people do with the messages of a channel. The same record as long as the channel is open. */
export interface MessageActions {
  onContextMenu(event: MouseEvent, message: WorkspaceMessage): void;
  onOpenProfile(event: MouseEvent, member: WorkspaceMember): void;
  /** The gallery holds all images of the message. */
  onOpenImage(image: WorkspaceAttachment, gallery: readonly WorkspaceAttachment[]): void;
  /** Absent where events have no page. */
  readonly onOpenEvent?: ((eventId: string) => void) | undefined;
  /** Leads to another message, or to a reply in its thread. */
  onJump(target: JumpTarget): void;
  onOpenThread(message: WorkspaceMessage): void;
  onReply(message: WorkspaceMessage): void;
  onStartEdit(message: WorkspaceMessage): void;
  onCancelEdit(): void;
  onSaveEdit(message: WorkspaceMessage, body: string): void;
  onDelete(message: WorkspaceMessage): void;
  onToggleReaction(message: WorkspaceMessage, emoji: string): void;
  onRetrySend(message: WorkspaceMessage): void;
  onRemoveFailed(message: WorkspaceMessage): void;
}
