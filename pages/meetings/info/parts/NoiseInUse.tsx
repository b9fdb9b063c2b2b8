import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';
import { noiseNames } from '#voice/noise/noiseNames.ts';
import { noiseDoubt } from '../../session/noiseDoubt.ts';

/** How much of the noise around the person is kept from the others, whatever they have chosen. */
export function NoiseInUse() {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { requested, applied, doubt } = useStoreValue(microphoneProcessingService, state => ({
    requested: state.requestedMode,
    applied: state.appliedMode,
    doubt: noiseDoubt(state),
  }));
  const name = tVoice(noiseNames[applied]);
  if (!doubt) return name;
  return <span data-tooltip={t(doubt)}>{`${tVoice(noiseNames[requested])} → ${name}`}</span>;
}
