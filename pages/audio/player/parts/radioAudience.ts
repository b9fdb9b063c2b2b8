import { ask } from '#core/backend/ask.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const heartbeat = 20_000;

const failures = {
  join: failure('AUDIO_REQUEST_FAILED', 'Corvela could not join this radio session.'),
  leave: failure('AUDIO_REQUEST_FAILED', 'Corvela could not leave this radio session.'),
  stay: failure('AUDIO_REQUEST_FAILED', 'Corvela could not refresh the Radio listener session.'),
  look: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load audio right now.'),
};

export type RadioAudience = ReturnType<typeof createRadioAudience>;

/** Whoever listens to a station is counted, and seen by its hosts. */
export function createRadioAudience({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const call = (procedure: string, target_session_id: string, otherwise: typeof failures.join) =>
    ask(getClient, client => client.rpc(procedure, { target_session_id }), otherwise);

  async function isOnAir(sessionId: string): Promise<boolean> {
    const answer = await ask(
      getClient,
      client => client.from('radio_sessions').select('status').eq('id', sessionId).maybeSingle(),
      failures.look,
    );
    return !answer.ok || answer.data?.status === 'live';
  }

  return {
    isOnAir,
    /** Answers how to leave again. `onOut` is told when the backend no longer counts the person, and why. */
    async join(
      sessionId: string,
      onOut: (reason: 'broadcastOver' | 'broadcastCancelled' | 'removed') => void,
    ): Promise<ServiceResult<() => void>> {
      const answer = await call('join_current_user_radio_listener', sessionId, failures.join);
      if (!answer.ok) return answer;
      let isThere = true;
      const timer = setInterval(async () => {
        const stay = await call('heartbeat_current_user_radio_listener', sessionId, failures.stay);
        if (!stay.ok || stay.data || !isThere) return;
        // Whoever was away for a while no longer counts and comes back, unless hosts have taken them out.
        const back = await call('join_current_user_radio_listener', sessionId, failures.join);
        if (!isThere) void call('leave_current_user_radio_listener', sessionId, failures.leave);
        else if (!back.ok && !isUnclear(back, true)) {
          const reason = (await isOnAir(sessionId)) ? 'removed' : 'broadcastOver';
          if (isThere) onOut(reason);
        }
      }, heartbeat);
      const client = getClient();
      // The stream itself may go on for a while, and the next sign of life is far.
      const stopFollowing =
        client &&
        uniqueRealtimeSubscription(client, 'radio-status', sessionId, channel => {
          const row = {
            event: 'UPDATE',
            schema: 'public',
            table: 'radio_sessions',
            filter: `id=eq.${sessionId}`,
          } as const;
          channel.on<{ status: string }>('postgres_changes', row, ({ new: { status } }) => {
            if (isThere && status !== 'live') onOut(status === 'cancelled' ? 'broadcastCancelled' : 'broadcastOver');
          });
        });
      const leave = () => {
        isThere = false;
        clearInterval(timer);
        stopFollowing?.();
        void call('leave_current_user_radio_listener', sessionId, failures.leave);
      };
      return { ok: true, data: leave };
    },
  };
}
