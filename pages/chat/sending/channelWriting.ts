import { kept } from '#shell/kernel/kept.ts';
import { deleteMessage, editMessage } from './changeMessage.ts';
import { toggleReaction } from './reactToMessage.ts';
import { removeUnsentMessage, retryMessage, sendMessage } from './sendMessage.ts';

/** What people do with the messages of a channel. For windows that only look at one, another window does it. */
export const channelWriting = kept('channelWriting', shell => ({
  /** False: the text is still theirs. */
  send: (...message: Rest<typeof sendMessage>): boolean | Promise<boolean> =>
    sendMessage(shell, ...message) !== undefined,
  retry: (...message: Rest<typeof retryMessage>): void => retryMessage(shell, ...message),
  removeUnsent: (...message: Rest<typeof removeUnsentMessage>): void => removeUnsentMessage(shell, ...message),
  /** False, too, where the person has been told why. */
  edit: (...message: Rest<typeof editMessage>): Promise<boolean> => editMessage(shell, ...message),
  remove: (...message: Rest<typeof deleteMessage>): Promise<boolean> => deleteMessage(shell, ...message),
  react: (...message: Rest<typeof toggleReaction>): void => void toggleReaction(shell, ...message),
}));

type Rest<Does> = Does extends (shell: never, ...rest: infer Given) => unknown ? Given : never;
