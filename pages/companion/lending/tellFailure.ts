import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';

/** Says in the small window why the main one couldn't do something. */
export async function tellFailure(answer: Promise<ServiceResult>): Promise<void> {
  const result = await answer;
  if (!result.ok) pushFailure(result.error);
}
