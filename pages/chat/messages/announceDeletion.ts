import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Says what came of deleting a message, and answers whether it is gone. */
export function announceDeletion(answer: ServiceResult<unknown>): boolean {
  if (answer.ok) pushToast(systemText('message.deletedToast'), 'success');
  else if (answer.error.code === 'MESSAGE_DELETE_CONFLICT') pushToast(systemText('message.deleteConflict'), 'error');
  else pushFailure(answer.error, undefined, systemText('message.deleteFailed'));
  return answer.ok;
}
