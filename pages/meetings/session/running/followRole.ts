import type { VoiceSession } from '#voice/session/voiceSession.ts';
import { capabilitiesForRole } from '../../model/roles.ts';
import type { MeetingState } from './meetingState.ts';
import type { MeetingParticipantRecord } from './mergeParticipants.ts';

interface Needs {
  readonly state: MeetingState;
  readonly voice: VoiceSession;
}

/** Within this time the media server may hear of it from the backend. */
const patience = 2_000;

/**
 * Brings what a host has changed to the connection: nobody in the audience is heard by mistake, no screen is seen that may
 * not be, and whoever is brought to the stage can speak. Takes each reading of the records, and compares them with nothing
 * but the last one.
 */
export function createRoleFollowing({ state, voice }: Needs): (records: readonly MeetingParticipantRecord[]) => void {
  let last: readonly MeetingParticipantRecord[] = [];
  return records => {
    const before = last;
    last = records;
    // The first reading may come before the room has told who the person is there.
    const identity = state.getSnapshot().participants.find(({ isLocal }) => isLocal)?.identity;
    const findOwn = (all: readonly MeetingParticipantRecord[]) => all.find(record => record.identity === identity);
    const [own, earlier] = [findOwn(records), findOwn(before)];
    if (!own || earlier?.participantId !== own.participantId) return;
    if (earlier.role === own.role && earlier.screenShareAllowed === own.screenShareAllowed) return;
    const rights = { canPublishAudio: true, canPublishVideo: true, canPublishScreen: own.screenShareAllowed };
    const may = capabilitiesForRole(own.role, rights);
    const { muted, cameraEnabled, screenSharing } = voice.getSnapshot();
    if (!may.canPublishAudio && !muted) void voice.service?.setMuted(true);
    if (!may.canPublishVideo && cameraEnabled) void voice.service?.setCameraEnabled(false);
    if (!may.canShareScreen && screenSharing) void voice.service?.stopScreenShare();
    const isCurrent = state.ticket();
    setTimeout(() => {
      const isNewest = isCurrent() && findOwn(last)?.role === own.role;
      if (isNewest && voice.getSnapshot().canSpeak !== may.canPublishAudio) void voice.service?.refreshAuthorization();
    }, patience);
  };
}
