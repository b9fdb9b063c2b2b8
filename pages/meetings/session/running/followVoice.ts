import { hasMembers } from '#core/values/hasMembers.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import type { MeetingError } from '../../model/meetingSessionSnapshot.ts';
import { capabilitiesForRole } from '../../model/roles.ts';
import type { MeetingState } from './meetingState.ts';
import { type MeetingParticipantRecord, mergeParticipants } from './mergeParticipants.ts';

interface Needs {
  readonly state: MeetingState;
  readonly voice: VoiceSession;
  getRecords(): readonly MeetingParticipantRecord[];
  /** The room isn't the person's any more, and nobody has to disconnect. */
  end(error: MeetingError | null): void;
  /** The connection was away for a moment. */
  onBack(): void;
}

export interface VoiceFollowing {
  follow(snapshot: VoiceSessionSnapshot): void;
  /** Shows the room as it is now, if it is the meeting's. */
  show(): void;
}

/** A meeting goes on in the person's one voice room. Whatever happens to that room happens to the meeting. */
export function createVoiceFollowing({ state, voice, getRecords, end, onBack }: Needs): VoiceFollowing {
  let isReturning = false;

  function show(snapshot: VoiceSessionSnapshot) {
    const { status, muted, deafened, cameraEnabled, screenSharing, screenShares, waitingScreens } = snapshot;
    const isConnected = status === 'connected';
    state.move(isConnected ? 'connected' : 'reconnecting', {
      deafened,
      insideSince: state.getSnapshot().insideSince ?? Date.now(),
      // While a connection is replaced its room is empty, and the meeting is as it was.
      ...(isConnected && {
        muted,
        cameraEnabled,
        screenSharing,
        screenShares,
        waitingScreens,
        error: null,
        ...describePeople(snapshot),
      }),
    });
  }

  function describePeople(voice: VoiceSessionSnapshot) {
    const { participants: before, role: ownRole, capabilities: known } = state.getSnapshot();
    if (!ownRole || !voice.participants.length) return {};
    const participants = mergeParticipants({ before, voice, records: getRecords(), ownRole });
    const own = participants.find(({ isLocal }) => isLocal);
    if (!own) return { participants };
    const rights = { canPublishAudio: voice.canSpeak, canPublishVideo: voice.canUseCamera };
    const capabilities = capabilitiesForRole(own.role, { ...rights, canPublishScreen: own.screenShareAllowed });
    return { participants, role: own.role, ...(!hasMembers(known, capabilities) && { capabilities }) };
  }

  async function comeBack(code: string) {
    const isCurrent = state.ticket();
    isReturning = true;
    state.history.reconnects++;
    state.move('reconnecting');
    const answer = await voice.service?.reconnect();
    isReturning = false;
    if (!isCurrent()) return;
    if (answer?.ok) return show(answer.data);
    state.fail({
      code: 'MEETING_RECONNECT_FAILED',
      recoverable: true,
      providerCode: answer?.error.code ?? code,
    });
  }

  function lose(code: string | null) {
    // The window goes away, and its person may be back in a moment: after an update, or when the system starts anew. Whoever
    // has shut their laptop for long finds the way back in.
    if (code === null) return end({ code: 'MEETING_LEFT_ASLEEP', recoverable: true, providerCode: 'VOICE_CLOSED' });
    if (code === 'VOICE_ROOM_ENDED') return end({ code: 'MEETING_ENDED', recoverable: false, providerCode: code });
    if (code === 'VOICE_ACCESS_REVOKED' || code === 'VOICE_SESSION_REPLACED') {
      return end({ code: 'MEETING_PERMISSION_DENIED', recoverable: false, providerCode: code });
    }
    void comeBack(code);
  }

  function follow(snapshot: VoiceSessionSnapshot) {
    const { phase } = state.getSnapshot();
    // The steps of the way in tell themselves how far they are.
    if (!state.roomName || (phase !== 'connected' && phase !== 'reconnecting')) return;
    const { roomName, status, errorCode } = snapshot;
    if (roomName === state.roomName) {
      show(snapshot);
      if (phase === 'reconnecting' && status === 'connected') onBack();
    } else if (roomName !== null || status === 'idle') end(null);
    else if (!isReturning) lose(errorCode);
  }

  return { follow, show: () => follow(voice.getSnapshot()) };
}
