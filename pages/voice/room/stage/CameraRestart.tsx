import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { isDirectCallRoom } from '../../credentials/roomNames.ts';
import { voiceSession } from '../../session/voiceSession.ts';

/** For a picture that stands still: in a call between two, people open their own camera anew. */
export function CameraRestart() {
  const { use } = useShell();
  const { t } = useTranslation('voice');
  const roomName = useShellValue(
    shell => shell.use(voiceSession),
    ({ cameraEnabled, roomName }) => (cameraEnabled && roomName && isDirectCallRoom(roomName) ? roomName : undefined),
  );
  if (!roomName) return null;
  async function restart(room: string) {
    const isDone = await use(voiceSession).service?.restartDirectCallCamera(room);
    if (!isDone) pushToast(t('device.cameraUnavailable'), 'error');
  }
  return (
    <IconButton
      icon="refresh"
      size="s"
      className="voice-tile-more"
      label={t('call.restartCamera')}
      onClick={() => restart(roomName)}
    />
  );
}
