import type { WorkspaceMessage } from '../history/workspaceMessage.ts';

/** What the composer writes for files that come without words. It stays the same in all languages. */
const wordsForFiles = /^Shared \d+ media attachments?\.$/;

/** Whether a message has a text that says more than what hangs on it. */
export const hasOwnWords = ({ body, attachments, poll }: Pick<WorkspaceMessage, 'body' | 'attachments' | 'poll'>) =>
  body.trim() !== '' && !(attachments?.length && wordsForFiles.test(body)) && body !== poll?.question;
