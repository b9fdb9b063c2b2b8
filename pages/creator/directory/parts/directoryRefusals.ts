/*
 * Builds the directory's failed answers and gives a permission refusal the code that live screens
 * expect.
 */
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';

export const listFailed = (reason: string) => failure('LIVE_LIST_FAILED', reason);

export const nameRefusal = <Data>(answer: ServiceResult<Data>): ServiceResult<Data> =>
  renameRefusal(answer, { PERMISSION_DENIED: 'LIVE_FORBIDDEN' });
