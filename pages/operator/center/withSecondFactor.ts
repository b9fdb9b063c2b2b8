import { askForSecondFactor } from '#account/screens/askForSecondFactor.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { wantsSecondFactor } from './wantsSecondFactor.ts';

/** Asks for something that the backend may do only for people who have just given a second factor. */
export async function withSecondFactor<Data>(
  shell: Pick<Shell, 'dialogs'>,
  send: () => Promise<ServiceResult<Data>>,
): Promise<ServiceResult<Data>> {
  const answer = await send();
  if (answer.ok || !wantsSecondFactor(answer.error)) return answer;
  return (await askForSecondFactor(shell)) ? send() : answer;
}
