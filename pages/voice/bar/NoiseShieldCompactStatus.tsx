/*
 * Shows as one button which noise protection is at work and moves on to another when pressed. The
 * label and the pressed look follow the applied mode, while the next mode is counted from the
 * requested one.
 */
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { microphoneProcessingService } from '../noise/microphoneProcessingService.ts';
import { noiseNames } from '../noise/noiseNames.ts';
import { noiseShieldActions } from '../rooms/noiseShieldActions.ts';

/** Each press chooses the next way to keep noise out of the person's voice. */
export function NoiseShieldCompactStatus() {
  const { t } = useTranslation('voice');
  const { choose } = useShell().use(noiseShieldActions);
  // A status of fallback counts only once something has been applied. Before that the label names
  // the applied mode.
  const { modes, requested, applied, hasFallenBack } = useStoreValue(microphoneProcessingService, state => ({
    modes: state.availableModes,
    requested: state.requestedMode,
    applied: state.appliedMode,
    hasFallenBack: state.lastAppliedAt !== null && state.status.startsWith('fallback'),
  }));
  // After the last mode the first follows: of three, index 2 leads to (2 + 1) % 3 = 0. A requested
  // mode that is no longer available has index -1 and leads to the first, too. With fewer than two
  // modes the button is disabled, so an empty list is never indexed by a press.
  return (
    <IconButton
      icon="waveform"
      className="voice-bar-noise"
      label={t('connectedMeeting.changeShield', {
        mode: t(hasFallenBack ? 'connectedMeeting.shieldFallback' : noiseNames[applied]),
      })}
      pressed={applied !== 'off'}
      filled={false}
      disabled={modes.length < 2}
      onClick={() => choose(modes[(modes.indexOf(requested) + 1) % modes.length]!)}
    />
  );
}
