import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Slider } from '#ui/choices/Slider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { audioPlayerService } from '../audioPlayerService.ts';
import { audioPlayerText } from '../audioPlayerText.ts';
import { podcastPlaybackRates } from './audioPreferences.ts';

/** How loud, and for episodes how fast. */
export function SoundControls() {
  const { t, locale } = audioPlayerText.useTexts();
  const { use } = useShell();
  const { volume, muted, rate, isEpisode } = useShellValue(
    shell => shell.use(audioPlayerService),
    ({ volume, muted, rate, item }) => ({ volume, muted, rate, isEpisode: item?.type === 'podcast_episode' }),
  );
  const { service } = use(audioPlayerService);
  const rates = podcastPlaybackRates.map(one => ({ value: String(one), label: `${writeNumber(one, locale)}×` }));
  return (
    <div className="audio-player-sound">
      {isEpisode && (
        <Select
          aria-label={t('rate')}
          options={rates}
          value={String(rate)}
          onChange={value => service?.setPlaybackRate(Number(value))}
        />
      )}
      <IconButton
        icon={muted ? 'volumeOff' : 'speaker'}
        label={t(muted ? 'unmute' : 'mute')}
        on={muted}
        onClick={service?.toggleMuted}
      />
      <Slider
        aria-label={t('volume')}
        value={muted ? 0 : volume}
        max={1}
        step={0.01}
        format={{ style: 'percent' }}
        onChange={value => service?.setVolume(value)}
      />
    </div>
  );
}
