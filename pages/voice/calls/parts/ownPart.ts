import type { ReadableStore } from '#core/state/store.ts';
import type { VoiceSessionSnapshot, VoiceStatus } from '../../session/voiceSnapshot.ts';
import { type CallPart, dmCallService } from './dmCallService.ts';
import { tellInTurn } from './tellInTurn.ts';

const states: Partial<Record<VoiceStatus, CallPart['state']>> = {
  connecting: 'connecting',
  connected: 'connected',
  reconnecting: 'reconnecting',
};

/** Undefined where nothing is to be told. */
function describePart(session: VoiceSessionSnapshot, isInRoom: boolean, wasInRoom: boolean): CallPart | undefined {
  const { status, errorCode, muted, cameraEnabled, screenSharing } = session;
  const isLost = wasInRoom && status === 'disconnected' && errorCode === 'VOICE_CONNECTION_FAILED';
  const state = isInRoom ? states[status] : isLost ? 'disconnected' : undefined;
  return state && { state, microphone: !muted, camera: cameraEnabled, screen: screenSharing };
}

/**
 * Lets the backend know how far the person is in their call between two, and what they send there. `findCall` answers with
 * the call that goes on or rings, and with none once they want to leave it.
 */
export function createOwnPart(
  session: ReadableStore<VoiceSessionSnapshot>,
  findCall: () => string | undefined,
  isInRoom: (callId: string) => boolean,
) {
  let told = { callId: '', part: '' };

  /** The next word that is news. */
  function findNews() {
    const callId = findCall();
    const part = callId && describePart(session.getSnapshot(), isInRoom(callId), told.callId === callId);
    if (!part || (told.callId === callId && told.part === JSON.stringify(part))) return undefined;
    told = { callId, part: JSON.stringify(part) };
    return { callId, part };
  }
  const tell = tellInTurn(findNews, ({ callId, part }) => dmCallService.updateParticipant(callId, part));

  return {
    start: () => session.subscribe(() => void tell()),
    /** The last word. When the call is over, the other reads from it who has left. */
    async leave(callId: string): Promise<void> {
      await tell();
      await dmCallService.updateParticipant(callId, { state: 'left' });
    },
  };
}
