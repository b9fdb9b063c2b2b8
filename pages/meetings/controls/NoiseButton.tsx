import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Menu } from '#ui/layers/Menu.tsx';
import { DockButton } from '#ui/stage/Dock.tsx';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';
import { noiseNames } from '#voice/noise/noiseNames.ts';
import { noiseShieldActions } from '#voice/rooms/noiseShieldActions.ts';
import { noiseDoubt } from '../session/noiseDoubt.ts';

/** How much of what goes on around the person the others hear. */
export function NoiseButton({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { choose } = useShell().use(noiseShieldActions);
  const [anchor, setAnchor] = useState<Element | null>(null);
  const { modes, requested, applied, doubt } = useStoreValue(microphoneProcessingService, state => ({
    modes: state.availableModes,
    applied: state.appliedMode,
    requested: state.requestedMode,
    doubt: noiseDoubt(state),
  }));
  const name = tVoice('connectedMeeting.changeShield', { mode: tVoice(noiseNames[applied]) });
  return (
    <>
      <DockButton
        icon="waveform"
        className="meetings-noise"
        label={t('entry.noise')}
        aria-label={name}
        data-tooltip={name}
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        aria-pressed={applied !== 'off'}
        disabled={disabled}
        onClick={event => setAnchor(event.currentTarget)}
      />
      <Menu
        anchor={anchor}
        label={t('entry.noise')}
        items={modes.map(mode => ({
          label: tVoice(noiseNames[mode]),
          detail: mode === requested && doubt ? t(doubt) : undefined,
          checked: mode === requested,
          exclusive: true,
          onSelect: () => choose(mode),
        }))}
        onClose={() => setAnchor(null)}
      />
    </>
  );
}
