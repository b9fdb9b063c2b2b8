import type { SupabaseClient } from '@supabase/supabase-js';
import { classifyMessageSendError, type MessageSendContext } from '#chat/messages/messageSendError.ts';
import { runMessageSendWithRetry } from '#chat/messages/messageSendRunner.ts';
import { ensureSendSession } from '#chat/messages/sendSession.ts';
import { noBackend, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

interface Reply<Data> {
  readonly data: Data | null;
  readonly error: { readonly message: string } | null;
  readonly status: number;
}

/** Hands a message over, with a session that holds. Refuses with a `MessageSendError`. */
export async function runDirectSend<Data>(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { conversationId, clientMessageId }: { readonly conversationId: string; readonly clientMessageId: string },
  send: (client: SupabaseClient) => PromiseLike<Reply<Data>>,
): Promise<ServiceResult<Data>> {
  const client = getClient();
  if (!client) return noBackend();
  const target = { operation: 'direct_message', correlationId: clientMessageId, clientMessageId } as const;
  // It raises when another window keeps the session busy for too long.
  const session = await ensureSendSession(client).catch(() => undefined);
  if (!session) return { ok: false, error: classifyMessageSendError({ name: 'AbortError' }, target) };
  if (!session.ok) return session;
  const context: MessageSendContext = { ...target, actorId: session.data, conversationId };
  const { error, result } = await runMessageSendWithRetry<Data>({
    client,
    context,
    operation: async () => {
      const { data, error, status } = await send(client);
      return { data, error: error && { ...error, message: error.message, status } };
    },
  });
  if (error) return { ok: false, error };
  const unconfirmed = { code: 'MESSAGE_SEND_EMPTY_RESPONSE', status: 502 };
  return result.data
    ? { ok: true, data: result.data }
    : { ok: false, error: classifyMessageSendError(unconfirmed, context) };
}
