import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';
import { noiseNames } from '#voice/noise/noiseNames.ts';

/** How much of the noise around the person is kept from the others, whatever they have chosen. */
export function NoiseInUse() {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { requested, applied } = useStoreValue(microphoneProcessingService, state => ({
    requested: state.requestedMode,
    applied: state.appliedMode,
  }));
  const name = tVoice(noiseNames[applied]);
  if (applied === requested) return name;
  return <span data-tooltip={t('dock.noiseFallback')}>{`${tVoice(noiseNames[requested])} → ${name}`}</span>;
}
