import type { Participant, Room } from 'livekit-client';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

type Permissions = Participant['permissions'];

/** As the media server numbers what people send. */
const source = { camera: 1, microphone: 2, screen: 3 } as const;

const mayPublish = (
  { canPublish = false, canPublishSources: sources = [] }: Partial<NonNullable<Permissions>>,
  one: number,
) => canPublish && (sources.length === 0 || sources.includes(one));

interface Needs {
  readonly state: VoiceState;
  setMuted(muted: boolean): Promise<unknown>;
  setCameraEnabled(enabled: boolean): Promise<unknown>;
}

/**
 * In rooms that were entered with a ready credential, whoever looks after them may change what somebody sends, without a
 * new connection. Who may not speak any more is muted for good, so that nobody is heard unawares later.
 */
export function createPublishRights({ state, setMuted, setCameraEnabled }: Needs): RoomPart {
  function follow(room: Room) {
    const { permissions } = room.localParticipant;
    if (state.room !== room || state.way?.request || !permissions) return;
    const canSpeak = mayPublish(permissions, source.microphone);
    const canUseCamera = mayPublish(permissions, source.camera);
    state.publish({ canSpeak, canUseCamera, canShareScreen: mayPublish(permissions, source.screen) });
    if (!canSpeak && !state.wishes.muted) void setMuted(true);
    if (!canUseCamera && state.wishes.camera) void setCameraEnabled(false);
  }
  return {
    follow(room) {
      room.on('participantPermissionsChanged', (before, participant) => {
        if (participant !== room.localParticipant) return;
        follow(room);
        // In voice rooms a moderator takes it back until the person joins again.
        const isTaken =
          mayPublish(before ?? {}, source.screen) && !mayPublish(participant.permissions ?? {}, source.screen);
        if (isTaken && state.room === room) state.publish({ canShareScreen: false });
      });
    },
    enter: follow,
  };
}
