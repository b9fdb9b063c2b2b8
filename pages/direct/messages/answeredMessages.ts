import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createBatch } from '#core/state/createBatch.ts';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import {
  type DirectMessage,
  type DirectMessageRecord,
  directMessageColumns,
  mapDirectMessageRow,
} from '../records/directMessage.ts';

/** Its author may have changed or deleted it since. */
const freshness = 60_000;
const refusal = failure('REQUEST_FAILED', 'Answered messages could not be loaded.');

/** Messages that others answer long after they were written, when the page with them isn't at hand. */
export const answeredMessages = kept('answeredMessages', () => {
  const known = createStore<ReadonlyMap<string, DirectMessage>>(new Map());
  const asked = new Map<string, number>();
  const read = createBatch(async ids => {
    const answer = await ask(
      serviceBackend.getClient,
      client => client.from('direct_messages').select<string, DirectMessageRecord>(directMessageColumns).in('id', ids),
      refusal,
      rows => rows.map(row => [row.id, mapDirectMessageRow(row)] as const),
    );
    if (answer.ok) known.update(before => new Map([...before, ...answer.data]));
    return answer.ok;
  });
  return {
    getSnapshot: known.getSnapshot,
    subscribe: known.subscribe,
    async look(id: string): Promise<void> {
      if (Date.now() - (asked.get(id) ?? 0) < freshness) return;
      asked.set(id, Date.now());
      if (!(await read(id))) asked.delete(id);
    },
  };
});
