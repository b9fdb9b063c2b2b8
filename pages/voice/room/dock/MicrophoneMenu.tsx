import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { noiseNames } from '../../noise/noiseNames.ts';
import { noiseShieldActions } from '../../rooms/noiseShieldActions.ts';

/** Another microphone, or other noise reduction, without a way out of the room. */
export function MicrophoneMenu() {
  const { t } = useTranslation('voice');
  const controls = useShell().use(noiseShieldActions);
  const { devices, chosenId } = useStoreValue(voiceDeviceService, ({ inputDevices, selectedInputId }) => ({
    devices: inputDevices,
    chosenId: selectedInputId,
  }));
  const { modes, requested } = useStoreValue(microphoneProcessingService, ({ availableModes, requestedMode }) => ({
    modes: availableModes,
    requested: requestedMode,
  }));
  // Until they may be used they have no names, and there is nothing to choose from.
  const named = devices.filter(({ labelIsFallback }) => !labelIsFallback);
  const microphones = named.map(
    ({ deviceId, label }): MenuItem => ({
      label,
      group: t('room.microphone'),
      checked: deviceId === chosenId,
      exclusive: true,
      onSelect: () => void voiceDeviceService.selectInput(deviceId),
    }),
  );
  const noises = modes.map(
    (mode): MenuItem => ({
      label: t(noiseNames[mode]),
      group: t('room.noise'),
      checked: mode === requested,
      exclusive: true,
      onSelect: () => controls.choose(mode),
    }),
  );
  return (
    <MenuButton
      icon="chevronDown"
      size="s"
      filled={false}
      label={t('miniCard.microphoneSettings')}
      items={[...microphones, ...noises]}
    />
  );
}
