import { useEffect, useRef, useState } from 'react';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import { askBeforeClosing } from '#shell/entrance/askBeforeClosing.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { hasRoom } from '#voice/rooms/isInRoom.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { beginBroadcast, type PreparedScreen } from '../beginBroadcast.ts';
import { saveGoLivePreferences } from '../goLivePreferences.ts';
import { goLiveText } from '../goLiveText.ts';
import { ownBroadcasts } from '../ownBroadcasts.ts';
import type { BroadcastTarget } from '../ownLiveSessionService.ts';
import { goLiveDraft } from './goLiveDraft.ts';

/** Goes live with what the draft says. Whoever leaves the view or closes the window before that has changed their mind. */
export function useBroadcastStart() {
  const { t } = goLiveText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { use, userId, navigation } = useShell();
  const draft = use(goLiveDraft);
  const [isStarting, setStarting] = useState(false);
  const [error, setError] = useState<ServiceError>();
  const attempt = useRef<AbortController>(undefined);
  useEffect(() => () => attempt.current?.abort(), []);

  /** Answers whether the person is live. `onLive` runs before they see their stream. */
  async function start(target: BroadcastTarget, screen: PreparedScreen, onLive: () => void): Promise<boolean> {
    const chosen = draft.getSnapshot();
    const { destination, description, category, languageCode, hasMicrophone, hasCamera } = chosen;
    saveGoLivePreferences({
      chosenBy: userId,
      microphoneEnabled: hasMicrophone,
      microphoneDeviceId: voiceDeviceService.getSnapshot().selectedInputId,
      cameraEnabled: hasCamera,
      cameraDeviceId: cameraCheck.getSnapshot().selectedCameraId,
      category,
      languageCode,
    });
    const own = new AbortController();
    attempt.current = own;
    setStarting(true);
    setError(undefined);
    const voice = use(voiceSession);
    // Whoever thinks better of it meanwhile is neither heard nor seen. Before there is a room, their choice goes with them.
    const stopFollowing = draft.subscribe(({ hasMicrophone }) => {
      const now = voice.getSnapshot();
      // Until then they may talk in another one.
      const isThere = hasRoom(now) && now.roomContext?.channelId === target.channelId;
      if (!hasMicrophone && isThere) void voice.service?.setMuted(true);
    });
    const stopAsking = askBeforeClosing(async () => {
      own.abort();
      return true;
    });
    own.signal.addEventListener('abort', stopAsking);
    const answer = await beginBroadcast(
      {
        voice,
        sessions: use(ownBroadcasts),
        shares: liveScreenShareService,
        prepared: use(preparedBroadcast),
        releaseCamera: cameraCheck.stopCameraPreview,
      },
      {
        request: {
          communityId: target.communityId,
          channelId: target.channelId,
          title: chosen.title.trim(),
          description: description.trim(),
          category,
          languageCode,
          destination,
          applicationName: screen.label.slice(0, 120),
          scheduleEventId: chosen.plan?.id ?? null,
          visibilityMode: destination === 'category' ? 'public_discovery' : 'channel_members',
        },
        communityName: target.communityName,
        channelName: target.channelName,
        screen,
        get isMuted() {
          return !draft.getSnapshot().hasMicrophone;
        },
        get cameraDeviceId() {
          const { error, selectedCameraId } = cameraCheck.getSnapshot();
          return draft.getSnapshot().hasCamera && !error ? selectedCameraId : undefined;
        },
      },
      own.signal,
    );
    stopFollowing();
    stopAsking();
    setStarting(false);
    if (own.signal.aborted) return false;
    if (!answer.ok) {
      setError(answer.error);
      return false;
    }
    const { session, shortcoming } = answer.data;
    onLive();
    draft.clear();
    const note =
      shortcoming === 'cameraInRoom' ? tVoice('device.cameraRoleDenied') : t(`note.${shortcoming ?? 'live'}`);
    pushToast(note, shortcoming ? 'info' : 'success');
    void navigation.open({ view: 'live', studioSessionId: session.id });
    return true;
  }
  return { start, isStarting, error };
}
