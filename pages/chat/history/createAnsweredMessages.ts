import { createBatch } from '#core/state/createBatch.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

/** Messages that others answer long after they were written, when the page with them isn't at hand. By their ids. */
export interface AnsweredMessages<Message> extends ReadableStore<ReadonlyMap<string, Message>> {
  look(id: string): Promise<void>;
}

/** Its author may have changed or deleted it since. */
const freshness = 60_000;

export function createAnsweredMessages<Message extends { readonly id: string }>(
  read: (ids: readonly string[]) => Promise<ServiceResult<readonly Message[]>>,
): AnsweredMessages<Message> {
  const known = createStore<ReadonlyMap<string, Message>>(new Map());
  const asked = new Map<string, number>();
  const readTogether = createBatch(async ids => {
    const answer = await read(ids);
    if (answer.ok) {
      const found = answer.data.map(message => [message.id, message] as const);
      known.update(before => new Map([...before, ...found]));
    }
    return answer.ok;
  });
  return {
    getSnapshot: known.getSnapshot,
    subscribe: known.subscribe,
    async look(id) {
      if (Date.now() - (asked.get(id) ?? 0) < freshness) return;
      asked.set(id, Date.now());
      if (!(await readTogether(id))) asked.delete(id);
    },
  };
}
