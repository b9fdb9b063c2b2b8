import { readSharedEvent } from '#communities/events/sharedEventSummary.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { inParts } from '#core/values/inParts.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { MessageExtras } from '../history/workspaceMessage.ts';
import { readPollRecord } from '../polls/pollRecord.ts';
import { readMessageThread } from './threadSummary.ts';

export interface MessageExtrasService {
  /** The polls, events and threads of messages, by the message that carries them. Nothing at all when a part can't be read. */
  list(messageIds: readonly string[]): Promise<ReadonlyMap<string, MessageExtras>>;
}

const idsPerRequest = 100;

const createMessageExtrasService = ({ getClient }: Pick<ServiceBackend, 'getClient'>): MessageExtrasService => ({
  async list(messageIds) {
    const client = getClient();
    const extras = new Map<string, MessageExtras>();
    if (!client) return extras;
    const ids = [...new Set(messageIds)].filter(Boolean);
    for (const message_ids of inParts(ids, idsPerRequest)) {
      const { data, error } = await client.rpc('list_message_extras', { message_ids });
      if (error) {
        loggingService.logWarn('Polls, events and threads of messages could not be read', { code: error.code });
        return new Map();
      }
      for (const row of Array.isArray(data) ? data : []) {
        const poll = isRecord(row) ? readPollRecord(row.poll) : undefined;
        const sharedEvent = isRecord(row) ? readSharedEvent(row.shared_event) : undefined;
        const thread = isRecord(row) ? readMessageThread(row.thread) : undefined;
        if (poll || sharedEvent || thread) extras.set(String(row.message_id), { poll, sharedEvent, thread });
      }
    }
    return extras;
  },
});

export const messageExtrasService = createMessageExtrasService(serviceBackend);
