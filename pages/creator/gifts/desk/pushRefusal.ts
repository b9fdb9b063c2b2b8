import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';

/** Says why something wasn't done. In either case what is shown is read again. */
export function pushRefusal(answer: ServiceResult, reload: () => void): void {
  if (!answer.ok) pushFailure(answer.error);
  reload();
}
