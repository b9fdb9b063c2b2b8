import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { createSubscriptionCalls } from './subscriptionCalls.ts';

/** Who may do what in the chat of a stream, as the person who asks. */
export interface LiveChannelChatSettings {
  /** Whose stream and paid channel it is. */
  readonly publisherId: string;
  readonly subscribersOnly: boolean;
  readonly canModerate: boolean;
  readonly canSend: boolean;
  readonly isSubscriber: boolean;
}

const accountId = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/;

/** A missing right would look like a refused one. */
function readSettings(reply: Readonly<Record<string, unknown>>): LiveChannelChatSettings | undefined {
  const { publisherId, subscribersOnly, canModerate, canSend, isSubscriber } = reply;
  const rights = { subscribersOnly, canModerate, canSend, isSubscriber };
  const isWhole = Object.values(rights).every(right => typeof right === 'boolean');
  if (!isWhole || typeof publisherId !== 'string' || !accountId.test(publisherId)) return undefined;
  return { publisherId, ...rights } as LiveChannelChatSettings;
}

/** What people do in the chat of a stream. The backend holds them to what the broadcaster's subscribers may. */
export function createLiveChatOperations(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createSubscriptionCalls(backend);
  return {
    readChat: (p_session_id: string) => call('read_live_channel_chat_settings_v1', { p_session_id }, readSettings),

    setChat: (p_session_id: string, p_enabled: boolean) =>
      call('set_live_channel_chat_subscribers_only_v1', { p_session_id, p_enabled }, readSettings),

    /** Sent twice under the same id, a message is stored once. Answers its row. */
    postChat: (p_session_id: string, p_body: string, p_client_message_id: string) =>
      call('send_live_channel_chat_message_v1', { p_session_id, p_body, p_client_message_id }, ({ message }) =>
        isRecord(message) ? message : undefined,
      ),

    removeChat: (p_session_id: string, p_message_id: string) =>
      call('remove_live_channel_chat_message_v1', { p_session_id, p_message_id }, () => true),
  };
}
export type LiveChatOperations = ReturnType<typeof createLiveChatOperations>;

export const liveChatOperations = createLiveChatOperations(serviceBackend);
