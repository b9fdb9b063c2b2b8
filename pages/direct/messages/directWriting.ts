import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { kept } from '#shell/kernel/kept.ts';
import { deleteDirect, editDirect, reactDirect } from './changeDirect.ts';
import { removeUnsentDirect, retryDirect, sendDirect } from './sendDirect.ts';

/** What people do with the messages of a conversation. For windows that only look at one, another window does it. */
export const directWriting = kept('directWriting', shell => ({
  /** False: the text is still theirs. */
  send: (...message: Rest<typeof sendDirect>): boolean | Promise<boolean> => sendDirect(shell, ...message),
  retry: (...message: Rest<typeof retryDirect>): void => retryDirect(shell, ...message),
  removeUnsent: (...message: Rest<typeof removeUnsentDirect>): void => removeUnsentDirect(shell, ...message),
  /** False, too, where the person has been told why. */
  edit: (message: WorkspaceMessage, body: string): Promise<boolean> => editDirect(shell, message, body),
  remove: (message: WorkspaceMessage): void => void deleteDirect(shell, message),
  react: (message: WorkspaceMessage, emoji: string): void => void reactDirect(shell, message, emoji),
}));

type Rest<Does> = Does extends (shell: never, ...rest: infer Given) => unknown ? Given : never;
