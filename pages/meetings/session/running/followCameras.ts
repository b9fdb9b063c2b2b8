import type { ReadableStore } from '#core/state/store.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { MeetingSessionSnapshot } from '../../model/meetingSessionSnapshot.ts';

interface Needs {
  readonly snapshot: ReadableStore<MeetingSessionSnapshot>;
  readonly voice: Pick<VoiceSession, 'service'>;
}

/**
 * As long as somebody is inside, their cameras are known as they come and go. Where the one they use is unplugged, the
 * client takes another, and they are told. They are seen by their own again once it is back.
 */
export function followCameras({ snapshot, voice }: Needs): void {
  let stop: (() => void) | undefined;

  function follow(): () => void {
    let before = cameraCheck.getSnapshot();
    let lostId: string | undefined;
    return cameraCheck.follow(now => {
      const { cameras, selectedCameraId: usedId } = before;
      before = now;
      if (usedId === now.selectedCameraId) return;
      const isThere = (all: typeof cameras) => all.some(({ deviceId }) => deviceId === usedId);
      const isGone = isThere(cameras) && !isThere(now.cameras);
      const isBack = now.selectedCameraId === lostId;
      lostId = isGone ? usedId : undefined;
      if (!snapshot.getSnapshot().cameraEnabled) return;
      if (isBack) void voice.service?.setCameraEnabled(true, now.selectedCameraId);
      else if (isGone && now.cameras.length) {
        pushToast(createTranslator('meetings', localizationService.getLanguage())('entry.camera.removed'));
      }
    });
  }
  snapshot.subscribe(({ insideSince }) => {
    if (insideSince !== null) stop ??= follow();
    else {
      stop?.();
      stop = undefined;
    }
  });
}
