import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { describeNoise } from '../../noise/describeNoise.ts';

const switches = [
  ['echoCancellation', 'voice.echoCancellation'],
  ['noiseSuppression', 'voice.noiseFactSuppression'],
  ['autoGainControl', 'voice.autoGain'],
] as const;

/** What people read to those who help them with their sound. */
export function NoiseShieldDiagnostics() {
  const { t, locale } = useSettingsTranslation();
  const { supported, reported, startMs, ...facts } = describeNoise();
  const start = startMs === null ? '–' : writeUnit(Math.round(startMs), 'millisecond', locale);
  const writeSwitch = (isOn: boolean | null) => (isOn === null ? '?' : isOn ? '✓' : '✗');
  const possible = switches.flatMap(([name, label]) => (supported[name] ? [t(label)] : []));
  return (
    <KeyValue
      rows={[
        { label: t('voice.noiseFactMethod'), value: facts.method },
        { label: t('voice.noiseFactFilter'), value: facts.filter },
        { label: t('voice.noiseFactStart'), value: start },
        { label: t('voice.microphoneTitle'), value: facts.microphone },
        { label: t('voice.noiseFactPermission'), value: facts.permission },
        { label: t('voice.noiseFactEvent'), value: facts.event },
        { label: t('voice.noiseFactProcessor'), value: facts.processor },
        { label: t('voice.noiseFactMemory'), value: facts.memory },
        { label: t('voice.noiseFactSupported'), value: possible.join(', ') || '–' },
        {
          label: t('voice.noiseFactReported'),
          value: switches.map(([name, label]) => `${t(label)} ${writeSwitch(reported[name])}`).join(', '),
        },
      ]}
    />
  );
}
