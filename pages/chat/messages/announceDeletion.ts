import type { ServiceResult } from '#core/values/serviceResult.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Says what came of deleting a message, and answers whether it is gone. */
export function announceDeletion(answer: ServiceResult<unknown>): boolean {
  if (answer.ok) pushToast(systemText('message.deletedToast'), 'success');
  else {
    const isConflict = answer.error.code === 'MESSAGE_DELETE_CONFLICT';
    pushToast(systemText(isConflict ? 'message.deleteConflict' : 'message.deleteFailed'), 'error');
  }
  return answer.ok;
}
