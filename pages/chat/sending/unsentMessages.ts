import { communityStore } from '#communities/joined/communityStore.ts';
import { offlineSendQueue } from '#core/messaging/offlineSendQueue.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { messageStore } from '../history/messageStore.ts';
import type { IncomingMessage } from '../history/workspaceMessage.ts';

interface UnsentMessage {
  readonly ownerUserId: string;
  readonly communityId: string;
  readonly message: IncomingMessage;
}

const storageKey = 'zuvan.unsentMessages.v1';

/** By client message id. */
const read = (): Record<string, UnsentMessage> => {
  const stored = localPageStorage.readJson(storageKey);
  const entries = Object.entries(isRecord(stored) ? stored : {}).filter(
    ([, entry]) => isRecord(entry) && isRecord(entry.message) && typeof entry.message.channelId === 'string',
  );
  return Object.fromEntries(entries) as Record<string, UnsentMessage>;
};

/** Keeps a message on this device until the backend has it or the person takes it back, however the page ends. */
export const keepUnsentMessage = (entry: UnsentMessage): void =>
  void localPageStorage.writeJson(storageKey, { ...read(), [entry.message.clientMessageId ?? '']: entry });

export function forgetUnsentMessage(clientMessageId: string): void {
  const { [clientMessageId]: known, ...others } = read();
  if (known) localPageStorage.writeJson(storageKey, others);
}

/**
 * Puts what an earlier page could not send back into its channels, for the person to send again. If the backend has a
 * message after all, the copy it tells of takes its place. Answers the function that ends this.
 */
export function showUnsentMessages({ use, userId }: Pick<Shell, 'use' | 'userId'>): () => void {
  const communities = use(communityStore);
  const messages = use(messageStore);
  const waiting = new Map(Object.entries(read()).filter(([, entry]) => entry.ownerUserId === userId));
  const stops = new Set<() => void>();

  function show(): void {
    for (const [clientMessageId, { communityId, message }] of waiting) {
      if (!communities.find(communityId)) continue;
      waiting.delete(clientMessageId);
      messages.appendLocalMessage({
        ...message,
        communityId,
        localOrder: offlineSendQueue.nextLocalOrder(communityId, message.channelId),
        localStatus: 'retryable_failed',
        sendAttempt: { correlationId: clientMessageId, attemptCount: 1, retryable: true },
      });
      const channel = messages.of(message.channelId);
      const stop = channel.subscribe(() => {
        const copy = channel.getSnapshot().messages.find(one => one.clientMessageId === clientMessageId);
        if (copy?.localStatus !== 'sent') return;
        forgetUnsentMessage(clientMessageId);
        stops.delete(stop);
        stop();
      });
      stops.add(stop);
    }
  }

  show();
  stops.add(communities.subscribe(show));
  return () => {
    for (const stop of stops) stop();
  };
}
