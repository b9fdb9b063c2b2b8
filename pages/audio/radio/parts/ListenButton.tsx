import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { PlayButton } from '../../player/PlayButton.tsx';
import { listenToRadio } from '../../player/playAudio.ts';

/** Hears what is on the air, and falls silent again. */
export function ListenButton({ broadcast }: { broadcast: RadioSession }) {
  const shell = useShell();
  const { id, title } = broadcast;
  return <PlayButton audio={{ type: 'radio_session', id, title }} onPlay={() => listenToRadio(shell, broadcast)} />;
}
