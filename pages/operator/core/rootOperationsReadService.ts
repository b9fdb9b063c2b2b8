/*
 * Reads the operators' lists, counts, records and release features from the backend in the
 * person's session. Each call describes the reply it expects, and `only` then unwraps the part
 * that callers need while leaving failures untouched. Lists are paged by a cursor that callers get
 * as an opaque string and hand back for the next page.
 */
import type { Fresh } from '#business/contract/businessCalls.ts';
import { callInSession } from '#business/contract/callInSession.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { type Field, one, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Admission } from '../center/admission.ts';
import {
  type CoreItem,
  type CoreRecord,
  type CoreSource,
  coreCounts,
  coreEntry,
  numberNames,
  numbers,
  page,
  recordOf,
} from './coreRecords.ts';

interface CorePage {
  readonly items: readonly CoreItem[];
  /**
   * The cursor as JSON, or null when the backend named none.
   */
  readonly nextCursor: string | null;
}

const otherRecord = failure('INVALID_RESPONSE', 'A reply is about another record than the one asked for.');

/** Takes out of an answer what was asked for. It counts no longer for that. */
const only = <From, To>(answer: ServiceResult<Fresh<From>>, take: (from: From) => To): ServiceResult<Fresh<To>> =>
  answer.ok ? { ok: true, data: { ...answer.data, data: take(answer.data.data) } } : answer;

/** What operators read about the running of the service. They change nothing here. */
function createRootOperationsReadService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  // For replies that name their source. The envelope expects the very source that was asked for,
  // so the reply to another list does not fit it.
  async function read<Data>(procedure: string, source: string, data: Field<Data>, args: object = {}) {
    const envelope = record({ schemaVersion: one(2), source: one(source), data });
    return only(await callInSession(getClient, procedure, { ...args }, envelope), reply => reply.data as Data);
  }

  return {
    async getEntry(): Promise<ServiceResult<Fresh<Admission>>> {
      const answer = await callInSession(getClient, 'get_root_operations_entry_v2', {}, coreEntry);
      return only(answer, ({ sources }) => {
        // With roles ready and allowed, audit ready but forbidden and exports unavailable, `open`
        // holds roles and `unready` holds exports. Audit is in neither, which is how a refusal
        // differs from a list that is not available.
        const ready = sources.filter(({ availability }) => availability === 'ready');
        const open = ready.filter(({ access }) => access === 'allowed');
        // Search needs both the feature and at least one scope, and only lists that are open can
        // qualify.
        const searchable = open.filter(one => one.features.includes('search') && one.searchScopes.length > 0);
        const unready = sources.filter(one => !ready.includes(one));
        const name = (some: typeof sources) => some.map(({ route }) => route);
        return { open: name(open), unready: name(unready), searchable: name(searchable) };
      });
    },

    /** The newest first, 25 at a time. */
    async listQueue(source: CoreSource, after: string | null): Promise<ServiceResult<Fresh<CorePage>>> {
      // Undoes the stringify below: the backend wants the date and the id of the last row as two
      // arguments, both null for the first page.
      const last = after === null ? null : (JSON.parse(after) as { createdAt: string; id: string });
      const answer = await read('list_root_operations_queue_v2', source, page, {
        target_source: source,
        target_limit: 25,
        target_cursor_created_at: last?.createdAt ?? null,
        target_cursor_id: last?.id ?? null,
      });
      // `hasMore` is not passed on, so callers have only `nextCursor` to go by.
      return only(answer, ({ items, nextCursor }) => ({ items, nextCursor: nextCursor && JSON.stringify(nextCursor) }));
    },

    getCounts: (source: CoreSource) =>
      read('get_root_operations_counts_v2', source, coreCounts, { target_source: source }),

    async getRecord(source: CoreSource, id: string): Promise<ServiceResult<Fresh<CoreRecord>>> {
      const wanted = { target_source: source, target_record_id: id };
      const answer = await read('get_root_operations_record_v2', source, recordOf(source), wanted);
      // The envelope proves the source but not the id, so that is compared here; a reply about
      // another record becomes a failure instead of being shown under the wrong title.
      return answer.ok && answer.data.data.id !== id ? otherRecord : answer;
    },

    /** Which features of this release everybody has. */
    async getProductionGates(): Promise<ServiceResult<Fresh<readonly CoreItem[]>>> {
      // "flags" is no CoreSource, which is why `read` takes any string. No cursor is sent and none
      // is returned: callers get the items of this one reply.
      return only(await read('list_root_production_gates_v1', 'flags', page), ({ items }) => items);
    },

    /** How the service stands, with what is known of each number that can't be had. */
    async getOverview() {
      // This reply carries no source, so it can't go through `read`.
      const envelope = record({ schemaVersion: one(2), data: numbers });
      const answer = await callInSession(getClient, 'get_root_operations_overview_v2', {}, envelope);
      return only(answer, ({ data: { metrics } }) =>
        numberNames.map(name => {
          // A metric that is missing counts as unavailable without a reason: no value, yet offered
          // and not forbidden. With the reason "FORBIDDEN" it is offered and forbidden; with any
          // other reason it is not offered, unless it is available.
          const { available = false, value = null, checkedAt = null, reason = null } = metrics[name] ?? {};
          return {
            name,
            value: available ? value : null,
            checkedAt,
            isOffered: available || reason === null || reason === 'FORBIDDEN',
            isForbidden: reason === 'FORBIDDEN',
          };
        }),
      );
    },
  };
}

/**
 * The one instance that the desks and overview parts share.
 */
export const rootOperationsReadService = createRootOperationsReadService(serviceBackend);
