import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import { isForFiles } from '../text/nameFiles.ts';

/** Whether a message has a text that says more than what hangs on it. */
export const hasOwnWords = ({ body, attachments, poll }: Pick<WorkspaceMessage, 'body' | 'attachments' | 'poll'>) =>
  body.trim() !== '' && !(attachments?.length && isForFiles(body)) && body !== poll?.question;
