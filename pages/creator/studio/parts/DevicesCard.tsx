import { useStoreValue } from '#core/state/useStoreValue.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { hasGoLivePreferences, readGoLivePreferences } from '../../goLive/goLivePreferences.ts';
import { ReadinessCard } from './ReadinessCard.tsx';

/** With what the person is live, or was last. */
export function DevicesCard() {
  const { t } = useTranslation('publisher');
  const { overlays, use } = useShell();
  const isLive = useStoreValue(use(preparedBroadcast), own => own !== null);
  const { muted, cameraEnabled } = useRoomState();
  const isShowing = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenShares }) => screenShares.some(({ isLocal }) => isLocal),
  );
  const last = readGoLivePreferences();
  const devices = isLive
    ? { camera: cameraEnabled, microphone: !muted, screen: isShowing }
    : { camera: last.cameraEnabled, microphone: hasGoLivePreferences() && last.microphoneEnabled, screen: false };
  return (
    <ReadinessCard
      title={t('devices.title')}
      rows={keysOf(devices).map(device => ({
        label: t(`devices.${device}`),
        isDone: devices[device],
        state: t(devices[device] ? 'devices.on' : 'devices.off'),
      }))}
      verb={t('devices.choose')}
      onAct={() => overlays.openSettings('Voice & Video')}
    />
  );
}
