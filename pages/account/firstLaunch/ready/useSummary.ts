import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { desktopBehaviorService } from '#shell/device/desktopBehaviorService.ts';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { cameraSummary } from '../media/cameraSummary.ts';
import { screenCheck } from '../media/screenCheck.ts';
import { deviceNotifications } from '../notifications/deviceNotifications.ts';
import {
  describeDesktop,
  describeLook,
  describeMedia,
  describeNotifications,
  type Fact,
  type SummarizedStep,
} from './summary.ts';

/** What is set up on this computer, as it is now: a microphone that is pulled out meanwhile is missing here too. */
export function useSummary(): Readonly<Record<SummarizedStep, readonly Fact[]>> {
  const { t } = useTranslation('firstLaunch');
  const settings = useStoreValue(settingsService);
  const behavior = useStoreValue(desktopBehaviorService);
  const sound = useStoreValue(voiceDeviceService);
  const camera = useStoreValue(cameraCheck);
  const checked = useStoreValue(cameraSummary);
  const { result: screen } = useStoreValue(screenCheck);
  const known = useLoaded('capability', async () => ({ ok: true, data: await deviceNotifications.refreshStatus() }));
  const status = known.state === 'there' ? known.data : deviceNotifications.getStatus();
  useEffect(() => {
    void desktopBehaviorService.refresh();
    void voiceDeviceService.refresh();
    void cameraCheck.refreshDevices();
  }, []);
  return {
    appearance: describeLook(settings, t),
    'audio-video': describeMedia({ sound, camera: { ...camera, ...checked }, screen }, t),
    desktop: describeDesktop(behavior, t),
    notifications: describeNotifications(settings, status, t),
  };
}
