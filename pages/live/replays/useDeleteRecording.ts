import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';

/** Asks first. Answers whether the recording is gone. */
export function useDeleteRecording(): (replayId: string) => Promise<boolean> {
  const shell = useShell();
  const { t } = clipsText.useTexts();
  return async replayId => {
    const question = { title: t('delete.title'), body: t('delete.body'), verb: t('delete.verb') };
    if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return false;
    const answer = await clipsService.deleteRecording(replayId);
    if (answer.ok) pushToast(t('delete.done'), 'success');
    else pushFailure(answer.error);
    return answer.ok;
  };
}
