import type { ReadableStore } from '#core/state/store.ts';
import type { VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';
import type { DirectCallRecord } from '../directCallRecord.ts';

/**
 * The call that the person has begun or accepted while nobody heard whether the backend did it. They want to be in it as
 * long as it may ring, unless they have gone into another room since.
 */
export function createAwaitedCall(session: ReadableStore<VoiceSessionSnapshot>, longestMs: number) {
  let isThat: ((call: DirectCallRecord) => boolean) | undefined;
  return {
    expect(isMeant: (call: DirectCallRecord) => boolean): void {
      const until = Date.now() + longestMs;
      const { roomName } = session.getSnapshot();
      isThat = call => isMeant(call) && Date.now() < until && session.getSnapshot().roomName === roomName;
    },
    isAwaited: (call: DirectCallRecord): boolean => isThat?.(call) === true,
    forget(): void {
      isThat = undefined;
    },
  };
}
