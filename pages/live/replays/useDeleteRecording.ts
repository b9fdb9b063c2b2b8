import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { describeRecording } from '../clips/clipMedia.ts';
import type { ClipReplay, ReplayItem } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';

/** Asks first. Answers what has become of the recording, if anything. */
export function useDeleteRecording(): (replay: ReplayItem | ClipReplay) => Promise<'deleted' | 'hidden' | undefined> {
  const shell = useShell();
  const { t, locale } = clipsText.useTexts();

  /** Where nothing can be deleted, people can at least keep it to themselves. */
  async function hide(replayId: string): Promise<'hidden' | undefined> {
    const question = { title: t('delete.notOffered'), body: t('delete.notOfferedText'), verb: t('delete.hide') };
    if (!(await askToConfirm(shell, question))) return undefined;
    const answer = await clipsService.setReplayProfile(replayId, 'PRIVATE');
    if (answer.ok) pushToast(t('delete.hidden'), 'success');
    else pushFailure(answer.error);
    return answer.ok ? 'hidden' : undefined;
  }
  return async replay => {
    const { id: replayId, title } = replay;
    const body = joinLabel(title, `${describeRecording(replay, locale)} · ${t('delete.body')}`, locale);
    const question = { title: t('delete.title'), body, verb: t('delete.verb') };
    if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return undefined;
    const answer = await clipsService.deleteRecording(replayId);
    if (answer.ok) pushToast(t('delete.done'), 'success');
    else if (answer.error.code === 'NOT_OFFERED') return hide(replayId);
    else pushFailure(answer.error);
    return answer.ok ? 'deleted' : undefined;
  };
}
