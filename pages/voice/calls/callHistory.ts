import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { DirectCallRecord } from './directCallRecord.ts';
import { dmCallService } from './dmCallService.ts';

export interface CallHistory extends ReadableStore<readonly DirectCallRecord[]> {
  /** `directCalls` asks for it whenever something about a call has changed. */
  refresh(): Promise<void>;
  /** It goes from one's own history alone, and comes back if the backend can't let it go. */
  remove(call: DirectCallRecord): Promise<void>;
}

const isOver = ({ status }: DirectCallRecord) => status !== 'ringing' && status !== 'active';

/** The person's latest calls that are over, the oldest first. */
export const callHistory = kept('callHistory', (shell): CallHistory => {
  const calls = createStore<readonly DirectCallRecord[]>([]);
  let reading = 0;

  async function refresh(): Promise<void> {
    const turn = ++reading;
    const answer = await dmCallService.listCalls();
    // What cannot be read now is read after the next news, or when the connection is back.
    if (answer.ok && turn === reading && !shell.hasEnded) calls.set(answer.data.filter(isOver).reverse());
  }
  return {
    getSnapshot: calls.getSnapshot,
    subscribe: calls.subscribe,
    refresh,
    async remove(call) {
      reading++;
      calls.update(all => all.filter(({ id }) => id !== call.id));
      const answer = await dmCallService.hide(call.id);
      if (shell.hasEnded) return;
      if (!answer.ok) pushFailure(answer.error);
      await refresh();
    },
  };
});
