import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useUpToDate } from '../../frame/useUpToDate.ts';
import { isLive, type Station } from '../parts/station.ts';

const refusal = failure('AUDIO_REQUEST_FAILED', 'Corvela could not load the Radio listener session.');

/**
 * Whether hosts who are on the air have muted the person, be it in this broadcast or in any. Until that is known, nobody is
 * taken for muted.
 */
export function useIsMuted({ broadcasts }: Station, broadcastId?: string): boolean {
  const { userId } = useShell();
  const all = broadcasts.data;
  const ids = all?.filter(isLive).map(({ id }) => id) ?? [];
  const live = broadcastId ? ids.filter(id => id === broadcastId) : ids;
  const muted = useUpToDate(live.length ? live.join() : undefined, all, () =>
    ask(
      serviceBackend.getClient,
      client =>
        client
          .from('radio_listeners')
          .select('user_id')
          .match({ user_id: userId, muted: true })
          .in('radio_session_id', live),
      refusal,
      (rows: readonly unknown[]) => rows.length > 0,
    ),
  );
  return muted.state === 'there' && muted.data;
}
