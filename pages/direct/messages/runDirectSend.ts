import type { SupabaseClient } from '@supabase/supabase-js';
import { logSend, logSendAttempt } from '#chat/messages/logSend.ts';
import { classifyMessageSendError, type MessageSendContext } from '#chat/messages/messageSendError.ts';
import { runMessageSendWithRetry } from '#chat/messages/messageSendRunner.ts';
import { refuseEmptyAnswer } from '#chat/messages/refuseEmptyAnswer.ts';
import { ensureSendSession } from '#chat/messages/sendSession.ts';
import { noBackend, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

interface Reply<Data> {
  readonly data: Data | null;
  readonly error: { readonly message: string } | null;
  readonly status: number;
}

interface DirectSend<Data> {
  readonly conversationId: string;
  readonly clientMessageId: string;
  send(client: SupabaseClient): PromiseLike<Reply<Data>>;
  /** What an earlier attempt has stored, though its answer got lost. */
  findSent?(client: SupabaseClient, authorId: string): PromiseLike<Pick<Reply<Data>, 'data'>>;
}

/** Hands a message over, with a session that holds. Refuses with a `MessageSendError`. */
export async function runDirectSend<Data extends { id?: string }>(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { conversationId, clientMessageId, send, findSent }: DirectSend<Data>,
): Promise<ServiceResult<Data>> {
  const client = getClient();
  if (!client) return noBackend();
  const target = { operation: 'direct_message', correlationId: clientMessageId, clientMessageId } as const;
  // It raises when another window keeps the session busy for too long.
  const session = await ensureSendSession(client).catch(() => undefined);
  if (!session) return { ok: false, error: classifyMessageSendError({ name: 'AbortError' }, target) };
  if (!session.ok) return session;
  const context: MessageSendContext = { ...target, actorId: session.data, conversationId };
  const run = await runMessageSendWithRetry<Data>({
    client,
    context,
    operation: async () => {
      const { data, error, status } = await send(client);
      return { data, error: error && { ...error, message: error.message, status } };
    },
    onAttempt: attempt => logSendAttempt(context, attempt),
  });
  const { attemptCount, sessionRefreshAttempted, error, result } = run;
  if (error) {
    const sent = error.category === 'conflict' ? (await findSent?.(client, session.data))?.data : undefined;
    if (!sent) return { ok: false, error };
    const ended = { attemptNumber: attemptCount, durationMs: 0, sessionRefreshAttempted, outcome: 'success' } as const;
    logSend(context, 'reconciled after conflict', ended, { server_message_id: sent.id });
    return { ok: true, data: sent };
  }
  if (result.data) return { ok: true, data: result.data };

  const nothing = {
    code: 'DM_SEND_EMPTY_RESPONSE',
    message: 'The send RPC returned no canonical direct message.',
    status: 502,
  };
  return refuseEmptyAnswer(context, run, nothing, 'The direct message could not be confirmed. Retry once.');
}
