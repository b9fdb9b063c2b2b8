import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTickets } from '#core/state/tickets.ts';
import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceText } from '../session/voiceText.ts';
import type { DirectCallRecord } from './directCallRecord.ts';
import { dmCallService } from './parts/dmCallService.ts';

export interface DmCallHistory extends ReadableStore<readonly DirectCallRecord[]> {
  /** `directCalls` asks for it whenever something about a call has changed. Answers all calls, also those that go on. */
  refresh(): Promise<readonly DirectCallRecord[]>;
  /** The person has opened the conversation, and seen there whose call they have missed. */
  markConversationRead(conversationId: string): Promise<void>;
  /** It goes from one's own history alone, and comes back if the backend can't let it go. */
  dismissCall(call: DirectCallRecord): Promise<void>;
}

const isOver = ({ status }: DirectCallRecord) => status !== 'ringing' && status !== 'active';

export const countUnreadCalls = (calls: readonly DirectCallRecord[], conversationId: string): number =>
  calls.filter(call => call.isUnread && call.conversationId === conversationId).length;

/** The person's latest calls that are over, the oldest first. */
export const dmCallHistory = kept('dmCallHistory', (shell): DmCallHistory => {
  const calls = createStore<readonly DirectCallRecord[]>([]);
  const tickets = createTickets();
  /** The ids of those that the person has seen, whether or not the backend has heard of it. */
  const seen = new Set<string>();
  const forgetSeen = (call: DirectCallRecord) =>
    call.isUnread && seen.has(call.id) ? { ...call, isUnread: false } : call;

  const tellSeen = (missed: readonly DirectCallRecord[]) =>
    Promise.all(missed.map(({ id }) => dmCallService.markRead(id)));

  async function refresh(): Promise<readonly DirectCallRecord[]> {
    const isLatest = tickets.take('calls');
    const answer = await dmCallService.listCalls();
    // What cannot be read now is read after the next news, or when the connection is back.
    if (!answer.ok) return [];
    if (isLatest() && !shell.hasEnded) {
      const latest = answer.data.filter(isOver).reverse().map(forgetSeen);
      calls.update(known => reuseKnown(known, latest));
      // It couldn't hear of these while there was no connection.
      void tellSeen(answer.data.filter(({ id, isUnread }) => isUnread && seen.has(id)));
    }
    return answer.data;
  }
  return {
    getSnapshot: calls.getSnapshot,
    subscribe: calls.subscribe,
    refresh,
    async markConversationRead(conversationId) {
      const missed = calls.getSnapshot().filter(call => call.isUnread && call.conversationId === conversationId);
      if (!missed.length) return;
      for (const { id } of missed) seen.add(id);
      calls.update(all => all.map(forgetSeen));
      await tellSeen(missed);
    },
    async dismissCall(call) {
      // An answer on its way still has it.
      tickets.clear();
      calls.update(all => all.filter(({ id }) => id !== call.id));
      const answer = await dmCallService.hideCall(call.id);
      if (shell.hasEnded) return;
      if (answer.ok) pushToast(voiceText('call.removedFromHistory'), 'success');
      else pushToast(voiceText('call.removalFailed'), 'error');
      await refresh();
    },
  };
});
