import type { ReadableStore } from '#core/state/store.ts';
import type { VoiceSessionSnapshot, VoiceStatus } from '../session/voiceSnapshot.ts';
import { type CallPart, dmCallService } from './dmCallService.ts';

const states: Partial<Record<VoiceStatus, CallPart['state']>> = {
  connecting: 'connecting',
  connected: 'connected',
  reconnecting: 'reconnecting',
};

/** Undefined where nothing is to be told: who has left on purpose ends the call, and that tells enough. */
function describePart(session: VoiceSessionSnapshot, isInRoom: boolean, wasInRoom: boolean): CallPart | undefined {
  const { status, errorCode, muted, cameraEnabled, screenSharing } = session;
  const isLost = wasInRoom && status === 'disconnected' && errorCode === 'VOICE_CONNECTION_FAILED';
  const state = isInRoom ? states[status] : isLost ? 'disconnected' : undefined;
  return state && { state, microphone: !muted, camera: cameraEnabled, screen: screenSharing };
}

/**
 * Lets the backend know how far the person is in their call between two, and what they send there. `findCall` answers with
 * the call that goes on or rings.
 */
export function tellOwnPart(
  session: ReadableStore<VoiceSessionSnapshot>,
  findCall: () => string | undefined,
  isInRoom: (callId: string) => boolean,
): () => void {
  let told = { callId: '', part: '' };
  let isTelling = false;

  /** The next word that is news. */
  function findNews() {
    const callId = findCall();
    const part = callId && describePart(session.getSnapshot(), isInRoom(callId), told.callId === callId);
    if (!part || (told.callId === callId && told.part === JSON.stringify(part))) return undefined;
    told = { callId, part: JSON.stringify(part) };
    return { callId, part };
  }
  /** One word after another, or an older one could hold. */
  async function tell(): Promise<void> {
    if (isTelling) return;
    isTelling = true;
    for (let news = findNews(); news; news = findNews()) await dmCallService.tellPart(news.callId, news.part);
    isTelling = false;
  }
  return session.subscribe(() => void tell());
}
