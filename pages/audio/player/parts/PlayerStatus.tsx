import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { audioPlayerService } from '../audioPlayerService.ts';
import type { AudioPlayerSnapshot } from '../audioPlayerSnapshot.ts';
import { audioPlayerText } from '../audioPlayerText.ts';

type Translate = ReturnType<typeof audioPlayerText.createTranslator>;
type Told = Pick<AudioPlayerSnapshot, 'item' | 'queue' | 'status' | 'problem' | 'resumedFrom' | 'progressProblem'>;

function describe({ item, queue, status, problem, resumedFrom, progressProblem }: Told, t: Translate): string {
  if (problem) return t(`problem.${problem}`);
  if (status === 'loading' || status === 'reconnecting' || status === 'waiting' || status === 'ended') {
    return t(`status.${status}`);
  }
  if (progressProblem) return t(`progress.${progressProblem}`);
  if (resumedFrom !== null) return t('resumed', { time: writeDuration(resumedFrom) });
  const total = queue.length;
  const place = total > 1 && t('queue', { index: queue.findIndex(({ id }) => id === item?.id) + 1, total });
  const state = item?.type === 'radio_session' ? t('onAir') : place;
  return [item?.communityName, state].filter(Boolean).join(' · ');
}

/** How it stands with the player, below the title. */
export function PlayerStatus() {
  const { t } = audioPlayerText.useTexts();
  const told = useShellValue(
    shell => shell.use(audioPlayerService),
    ({ item, queue, status, problem, resumedFrom, progressProblem }) => ({
      item,
      queue,
      status,
      problem,
      resumedFrom,
      progressProblem,
    }),
  );
  return (
    <small
      role={told.problem ? 'alert' : 'status'}
      data-sentence={told.problem || told.progressProblem ? true : undefined}
    >
      {describe(told, t)}
    </small>
  );
}
