import { serverClock } from '#core/backend/serverClock.ts';
import { inParts } from '#core/values/inParts.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import {
  mostMessages,
  type ProductMessageReferenceService,
  productMessageReferenceService,
} from './productMessageReferenceService.ts';
import type { ProductMessageReference } from './shareRecords.ts';

export type Where = Parameters<ProductMessageReferenceService['getReferences']>[0];
/** Null for a message that shares nothing, which never changes. */
type Shared = Fresh<ProductMessageReference> | null;

/** What messages share. Messages that appear together are asked about together. */
export function createSharedProducts(
  { getReferences }: Pick<ProductMessageReferenceService, 'getReferences'>,
  now: () => number = serverClock.now,
) {
  const known = new Map<string, Shared>();
  const waiting = { conversation: new Map<string, Reading>(), channel: new Map<string, Reading>() };

  async function ask(where: Where): Promise<void> {
    const readings = [...waiting[where]];
    waiting[where].clear();
    for (const asked of inParts(readings, mostMessages)) {
      const answer = await getReferences(
        where,
        asked.map(([id]) => id),
      );
      for (const [id, reading] of asked) {
        if (!answer.ok) {
          reading.resolve(answer);
          continue;
        }
        const { data, until } = answer.data;
        const reference = data.get(id);
        const shared = reference ? { data: reference, until } : null;
        known.set(id, shared);
        reading.resolve({ ok: true, data: shared });
      }
    }
  }

  return {
    /** Undefined for what has to be asked, for the first time or again. */
    find(messageId: string): Shared | undefined {
      const shared = known.get(messageId);
      return shared && shared.until <= now() ? undefined : shared;
    },
    read(where: Where, messageId: string): Promise<ServiceResult<Shared>> {
      const all = waiting[where];
      if (!all.size) queueMicrotask(() => void ask(where));
      const reading = all.get(messageId) ?? Promise.withResolvers<ServiceResult<Shared>>();
      all.set(messageId, reading);
      return reading.promise;
    },
  };
}

type Reading = PromiseWithResolvers<ServiceResult<Shared>>;

export const sharedProducts = kept('sharedProducts', () => createSharedProducts(productMessageReferenceService));
