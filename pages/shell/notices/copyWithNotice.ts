import { clipboardService } from '#core/platform/clipboardService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { pushFailure } from './socialError.ts';

/** Copies a text and tells how that went, the success with the given words. Answers whether it can be pasted now. */
export async function copyWithNotice(text: string, notice: string): Promise<boolean> {
  const answer = await clipboardService.copyText(text);
  if (answer.ok) pushToast(notice, 'success');
  else pushFailure(answer.error);
  return answer.ok;
}
