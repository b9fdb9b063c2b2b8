import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';

/** What features add below the text of a message, each for the messages that it knows. */
export const messageContent = slot<Piece<{ message: WorkspaceMessage }>>('messageContent');
