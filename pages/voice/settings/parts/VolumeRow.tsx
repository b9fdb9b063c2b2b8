import { writePercent } from '#i18n/languages/writePercent.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Slider } from '#ui/choices/Slider.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

interface VolumeRowProps {
  label: string;
  /** From 0 to 1. */
  volume: number;
  onChange: (volume: number) => void;
}

export function VolumeRow({ label, volume, onChange }: VolumeRowProps) {
  const locale = useLocale();
  return (
    <SettingRow
      label={label}
      hint={writePercent(volume, locale)}
      control={
        <Slider
          className="voice-settings-slider"
          aria-label={label}
          max={1}
          step={0.05}
          format={{ style: 'percent' }}
          value={volume}
          onChange={onChange}
        />
      }
    />
  );
}
