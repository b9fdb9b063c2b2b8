import type { Shell } from '#shell/kernel/shell.ts';
import { afterReading } from './afterReading.ts';
import type { CallInvitationState, IncomingVoiceCall, OutgoingVoiceCall } from './callInvitations.ts';

/** The backend ends the ringing after 30 seconds. Without a connection nobody hears of that. */
export const longestRingMs = 33_000;

/** Shows who calls the person and whom they call, through `change`: at most one each way, and none for ever. */
export function createRings(shell: Pick<Shell, 'attention'>, change: (changes: Partial<CallInvitationState>) => void) {
  let silence: ReturnType<typeof setTimeout> | undefined;
  let stopReading: (() => void) | undefined;
  return {
    /** Whoever has something else to do about a call that nobody has answered says so with `onSilence`. */
    showIncoming(
      incoming: IncomingVoiceCall | null,
      onSilence = () => change({ incoming: null }),
      wait = longestRingMs,
    ): void {
      clearTimeout(silence);
      if (incoming) silence = setTimeout(onSilence, wait);
      change({ incoming });
    },
    /** What has become of a call stays until it was read. */
    showOutgoing(outgoing: OutgoingVoiceCall | null, onRead = () => change({ outgoing: null })): void {
      stopReading?.();
      stopReading = outgoing && outgoing.status !== 'ringing' ? afterReading(shell, onRead) : undefined;
      change({ outgoing });
    },
    stop(): void {
      clearTimeout(silence);
      stopReading?.();
    },
  };
}
