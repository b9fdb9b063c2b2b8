import { useCallback, useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { DirectCallRecord } from './directCallRecord.ts';
import { dmCallService } from './dmCallService.ts';

const none: readonly DirectCallRecord[] = [];
const isOver = ({ status }: DirectCallRecord) => status !== 'ringing' && status !== 'active';

/** The calls of a conversation that are over, the oldest first. Undefined names none, as in a group. */
export function useCallHistory(conversationId: string | undefined) {
  const { userId } = useShell();
  const history = useLoaded<readonly DirectCallRecord[]>(conversationId, async () => {
    const answer = await dmCallService.listCalls(conversationId!);
    return answer.ok ? { ok: true, data: answer.data.filter(isOver).reverse() } : answer;
  });
  const { reload, update } = history;
  useEffect(
    () => (conversationId ? dmCallService.subscribe(userId, reload) : undefined),
    [conversationId, userId, reload],
  );

  /** It goes from one's own history alone, and comes back if the backend can't let it go. */
  const remove = useCallback(
    async (call: DirectCallRecord): Promise<void> => {
      update(calls => calls.filter(({ id }) => id !== call.id));
      const answer = await dmCallService.hide(call.id);
      if (answer.ok) return;
      pushFailure(answer.error);
      reload();
    },
    [update, reload],
  );
  return { calls: history.state === 'there' ? history.data : none, remove };
}
