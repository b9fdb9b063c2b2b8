import type { ServiceResult } from '../values/serviceResult.ts';
import { untilNextAttempt } from './untilNextAttempt.ts';

/**
 * For what others wait for, or what nobody should have to say twice: asks again for as long as nobody answers. It gives up
 * with the sign-in, which is why that comes first, and once `isWanted` says so.
 */
export async function untilHeard<Data>(
  signIn: { readonly hasEnded: boolean },
  request: () => Promise<ServiceResult<Data>>,
  isWanted = () => true,
): Promise<ServiceResult<Data>> {
  let answer = await request();
  while (!answer.ok && answer.error.code === 'NETWORK' && !signIn.hasEnded) {
    await untilNextAttempt();
    if (signIn.hasEnded || !isWanted()) break;
    answer = await request();
  }
  return answer;
}
