import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { readGoLivePreferences } from '../../goLive/goLivePreferences.ts';
import { ReadinessCard } from './ReadinessCard.tsx';

/** With what the person went live last. */
export function DevicesCard() {
  const { t } = useTranslation('publisher');
  const { overlays } = useShell();
  const { cameraEnabled, microphoneEnabled } = readGoLivePreferences();
  const row = (label: string, isDone: boolean) => ({ label, isDone, state: t(isDone ? 'devices.on' : 'devices.off') });
  return (
    <ReadinessCard
      title={t('devices.title')}
      rows={[row(t('devices.microphone'), microphoneEnabled), row(t('devices.camera'), cameraEnabled)]}
      verb={t('devices.choose')}
      onAct={() => overlays.openSettings('Voice & Video')}
    />
  );
}
