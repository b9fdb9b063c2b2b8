import { reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { type OwnCall, ownCall } from '#voice/calls/ownCall.ts';
import { hasRoom } from '#voice/rooms/isInRoom.ts';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import type { RoomAction, RunningRoom } from './runningRoom.ts';

export function lendRoom({ use }: Shell) {
  const call = use(ownCall);
  const controls = use(roomControls);
  let known: RunningRoom | null = null;
  const room = deriveStore({ voice: use(voiceSession), call }, ({ voice, call }) => {
    // The session also tells of much that small windows don't show: the same room crosses once.
    known = reuseKnown(known, describeRoom(voice, call));
    return known;
  });
  return {
    ...room,
    actions: {
      control(action: RoomAction) {
        if (action !== 'leave') controls[action]();
        // A call between two ends for both.
        else if (room.getSnapshot()?.isCall) call.leave();
        else controls.leave();
        return { ok: true, data: undefined } as const;
      },
    },
  };
}

function describeRoom(voice: VoiceSessionSnapshot, ownCall: OwnCall | undefined): RunningRoom | null {
  if (!hasRoom(voice)) return null;
  const { roomContext, participants, muted, deafened, canSpeak, canUseCamera, cameraEnabled } = voice;
  // A call has a room that belongs to no community.
  const channel = roomContext?.communityId ? roomContext : null;
  const [talkId = ''] = Object.values(ownCall?.place ?? {});
  return {
    id: channel?.channelId ?? talkId,
    isCall: !channel,
    name: channel?.channelName ?? ownCall?.name ?? '',
    communityName: channel?.communityName,
    people: participants.map(({ identity, name, isSpeaking, isMicrophoneEnabled }) => ({
      userId: identity,
      displayName: name,
      isSpeaking: isSpeaking && isMicrophoneEnabled,
      isMuted: !isMicrophoneEnabled,
    })),
    ...{ muted, deafened, canSpeak, canUseCamera, cameraEnabled },
  };
}
