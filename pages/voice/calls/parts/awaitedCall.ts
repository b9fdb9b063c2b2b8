import type { ReadableStore } from '#core/state/store.ts';
import { longestRingMs } from '../../ringing/createRings.ts';
import type { VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';

/**
 * The call that the person has begun or accepted while nobody heard whether the backend did it. They want to be in it as
 * long as it may ring, unless they have gone into another room since.
 */
export function createAwaitedCall<Call>(session: ReadableStore<VoiceSessionSnapshot>) {
  let isThat: ((call: Call) => boolean) | undefined;
  return {
    expect(isMeant: (call: Call) => boolean): void {
      const until = Date.now() + longestRingMs;
      const { roomName } = session.getSnapshot();
      isThat = call => isMeant(call) && Date.now() < until && session.getSnapshot().roomName === roomName;
    },
    isAwaited: (call: Call): boolean => isThat?.(call) === true,
    forget(): void {
      isThat = undefined;
    },
  };
}
