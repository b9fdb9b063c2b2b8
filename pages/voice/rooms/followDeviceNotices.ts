import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { nameSentence } from '../devices/deviceSentences.ts';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { voiceText } from '../session/voiceText.ts';
import { hasRoom } from './isInRoom.ts';

/** Tells people in a room what has taken the place of a device that is gone. In the settings it stands there already. */
export function followDeviceNotices({ use, overlays }: Shell): () => void {
  let told = voiceDeviceService.getSnapshot().notice;
  return voiceDeviceService.subscribe(({ notice }) => {
    const isNew = notice !== told;
    told = notice;
    if (!notice || !isNew || overlays.getSnapshot().settings || !hasRoom(use(voiceSession).getSnapshot())) return;
    pushToast(voiceText(`device.${nameSentence(notice)}`));
  });
}
