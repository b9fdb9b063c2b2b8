import { clipboardService } from '#core/platform/clipboardService.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Answers whether it can be pasted now. */
export async function copyLink(link: string, notice: string): Promise<boolean> {
  const answer = await clipboardService.copyText(link);
  if (answer.ok) pushToast(notice, 'success');
  else pushFailure(answer.error);
  return answer.ok;
}
