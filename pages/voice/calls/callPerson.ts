import { kept } from '#shell/kernel/kept.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { directCalls } from './directCalls.ts';

/** Calls somebody, and says why it failed. A window that holds no microphone has another one do it. */
export const callPerson = kept('callPerson', ({ use }) => {
  const { call } = use(directCalls);
  return async (...person: Parameters<typeof call>): Promise<void> => {
    const answer = await call(...person);
    if (!answer.ok) pushFailure(answer.error);
  };
});
