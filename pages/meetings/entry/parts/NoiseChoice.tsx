import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';
import { noiseNames } from '#voice/noise/noiseNames.ts';
import { noiseShieldActions } from '#voice/rooms/noiseShieldActions.ts';
import { noiseDoubt } from '../../session/noiseDoubt.ts';

/** The same setting as everywhere else: it holds for voice rooms too. */
export function NoiseChoice() {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { choose } = useShell().use(noiseShieldActions);
  const { modes, requested, doubt } = useStoreValue(microphoneProcessingService, state => ({
    modes: state.availableModes,
    requested: state.requestedMode,
    doubt: noiseDoubt(state),
  }));
  if (modes.length < 2) return null;
  return (
    <Field label={t('entry.noise')} hint={t(doubt ?? 'entry.noiseHint')}>
      <Segmented
        fill
        label={t('entry.noise')}
        options={modes.map(mode => ({ value: mode, label: tVoice(noiseNames[mode]) }))}
        value={requested}
        onChange={choose}
      />
    </Field>
  );
}
