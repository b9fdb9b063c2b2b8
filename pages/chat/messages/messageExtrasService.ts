import { readSharedEvent } from '#communities/events/sharedEventSummary.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { inParts } from '#core/values/inParts.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageExtras } from '../history/workspaceMessage.ts';
import { readPollRecord } from '../polls/pollRecord.ts';
import { readMessageThread } from './threadSummary.ts';

export interface MessageExtrasService {
  /** The polls, events and threads of messages, by the message that carries them. */
  list(messageIds: readonly string[]): Promise<ServiceResult<ReadonlyMap<string, MessageExtras>>>;
}

const idsPerRequest = 100;
const refusal = failure('MESSAGE_EXTRAS_FAILED', 'Polls, events and threads of messages could not be read.');

const createMessageExtrasService = ({ getClient }: Pick<ServiceBackend, 'getClient'>): MessageExtrasService => ({
  async list(messageIds) {
    const extras = new Map<string, MessageExtras>();
    const ids = [...new Set(messageIds)].filter(Boolean);
    for (const message_ids of inParts(ids, idsPerRequest)) {
      const rows = await ask(
        getClient,
        client => client.rpc('list_message_extras', { message_ids }),
        refusal,
        data => (Array.isArray(data) ? data : []),
      );
      // Some backends have none of these.
      if (!rows.ok && rows.error.code === 'NOT_OFFERED') break;
      if (!rows.ok) return rows;
      for (const row of rows.data) {
        const poll = isRecord(row) ? readPollRecord(row.poll) : undefined;
        const sharedEvent = isRecord(row) ? readSharedEvent(row.shared_event) : undefined;
        const thread = isRecord(row) ? readMessageThread(row.thread) : undefined;
        if (poll || sharedEvent || thread) extras.set(String(row.message_id), { poll, sharedEvent, thread });
      }
    }
    return { ok: true, data: extras };
  },
});

export const messageExtrasService = createMessageExtrasService(serviceBackend);
