import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { audioPlayerService } from './audioPlayerService.ts';
import { type AudioPlayerItem, isSameAudio, isSounding } from './audioPlayerSnapshot.ts';
import { audioPlayerText } from './audioPlayerText.ts';

interface PlayButtonProps extends Pick<ButtonProps, 'kind' | 'size' | 'className' | 'disabled'> {
  audio: Pick<AudioPlayerItem, 'type' | 'id' | 'title'>;
  /** `playEpisode` or `listenToRadio`. */
  onPlay: () => Promise<void>;
  /** For rows, where there is room for an icon only. */
  small?: boolean;
}

/** Plays something that a screen shows, and pauses it again. */
export function PlayButton({ audio, onPlay, small, ...rest }: PlayButtonProps) {
  const { t } = audioPlayerText.useTexts();
  const { use } = useShell();
  const isHeard = useShellValue(
    shell => shell.use(audioPlayerService),
    state => isSameAudio(state.item, audio) && isSounding(state),
  );
  const icon = isHeard ? 'pause' : 'playTriangle';
  const play = audio.type === 'radio_session' ? 'listen' : 'play';
  const label = t(isHeard ? 'pause' : play);
  const click = () => (isHeard ? use(audioPlayerService).service?.togglePlayback() : onPlay());
  if (!small) {
    return (
      <Button kind="primary" {...rest} icon={icon} onClick={click}>
        {label}
      </Button>
    );
  }
  const { className, disabled } = rest;
  return (
    <IconButton
      icon={icon}
      className={className}
      disabled={disabled}
      filled
      label={label}
      aria-label={`${label} · ${audio.title}`}
      onClick={click}
    />
  );
}
