import type { ReadableStore } from '#core/state/store.ts';
import type { VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';

/** After a crash or on the way with a closed laptop people may come back. Later nobody expects to be heard by them. */
const longestAbsence = 5 * 60_000;

/** Calls back when somebody has been alone in their call for too long. Answers the function that ends it. */
export function followAbsence(
  session: ReadableStore<VoiceSessionSnapshot>,
  isInCall: () => boolean,
  onLeftAlone: () => void,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function stopWaiting(): void {
    clearTimeout(timer);
    timer = undefined;
  }
  const leave = session.subscribe(({ status, participants }) => {
    if (participants.length > 1 || !isInCall()) stopWaiting();
    // While the person's own connection is lost or replaced, the other may only seem to have gone.
    else if (status === 'connected' && participants.length) timer ??= setTimeout(onLeftAlone, longestAbsence);
  });
  return () => {
    leave();
    stopWaiting();
  };
}
