import type { SupabaseClient } from '@supabase/supabase-js';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import {
  CHANNEL_MESSAGE_COLUMNS,
  type ChannelMessage,
  type ChannelMessageRow,
  mapChannelMessageRow,
} from '../channelMessage.ts';
import { checkMessageBody } from '../checkMessageBody.ts';
import { logSend, logSendAttempt } from '../logSend.ts';
import { classifyMessageSendError, type MessageSendContext } from '../messageSendError.ts';
import { type MessageSendReply, runMessageSendWithRetry } from '../messageSendRunner.ts';
import type { MessageSendInput } from '../messageService.ts';
import { refuseEmptyAnswer } from '../refuseEmptyAnswer.ts';
import { ensureSendSession } from '../sendSession.ts';

const mostAttachments = 4;
const attachmentId = /^[0-9a-f]{8}-[0-9a-f-]{27}$/i;

/** Why a message can't be sent as it is. */
export function checkMessage({ communityId, channelId, body, attachmentIds = [] }: MessageSendInput) {
  const refuse = (message: string) => failure('VALIDATION_ERROR', message);
  if (!communityId.trim()) return refuse('Community ID is required.');
  if (!channelId.trim()) return refuse('Channel ID is required.');
  const refusal = checkMessageBody(body);
  if (refusal) return refusal;
  if (attachmentIds.length > mostAttachments || !attachmentIds.every(id => attachmentId.test(id))) {
    return refuse('A message can include up to four valid attachments.');
  }
  return undefined;
}

/** Stores a message once, however many attempts it takes. */
export async function storeMessage(
  client: SupabaseClient,
  input: MessageSendInput,
  delay?: (milliseconds: number) => Promise<void>,
): Promise<ServiceResult<ChannelMessage>> {
  const { communityId, channelId } = input;
  const clientMessageId = input.clientMessageId?.trim() || crypto.randomUUID();
  const target = { operation: 'community_message', correlationId: clientMessageId, clientMessageId } as const;
  // It raises when another window keeps the session busy for too long.
  const session = await ensureSendSession(client).catch(() => undefined);
  if (!session) return { ok: false, error: classifyMessageSendError({ name: 'AbortError' }, target) };
  if (!session.ok) return session;
  const context: MessageSendContext = { ...target, actorId: session.data, communityId, channelId };
  const run = await runMessageSendWithRetry({
    client,
    context,
    operation: () => callSend(client, input, clientMessageId),
    onAttempt: attempt => logSendAttempt(context, attempt),
    ...(delay && { delay }),
  });
  const { attemptCount: attemptNumber, sessionRefreshAttempted, error, result } = run;
  const ended = { attemptNumber, durationMs: 0, sessionRefreshAttempted };

  if (error) {
    const stored = error.category === 'conflict' && !input.feedAudience && (await readStored(client, context));
    if (!stored) return { ok: false, error };
    const found = { server_message_id: stored.id };
    logSend(context, 'reconciled after conflict', { ...ended, outcome: 'success' }, found);
    return { ok: true, data: stored };
  }
  if (result.data) return { ok: true, data: result.data };

  const nothing = { code: 'MESSAGE_SEND_EMPTY_RESPONSE', message: 'The send RPC returned no canonical message.' };
  return refuseEmptyAnswer(context, run, nothing, 'The message could not be confirmed. Retry once.');
}

async function callSend(
  client: SupabaseClient,
  input: MessageSendInput,
  clientMessageId: string,
): Promise<MessageSendReply<ChannelMessage>> {
  const [procedure, place] = findRoute(input);
  const { data, error, status } = await client.rpc(procedure, {
    ...place,
    message_body: input.body.trim(),
    target_client_message_id: clientMessageId,
    target_reply_to_message_id: input.replyToMessageId ?? null,
    target_attachment_ids: input.attachmentIds ?? [],
  });
  if (error) {
    const { name, message, code, hint, details } = error;
    // Without an answer the client writes a stack trace into the details, whose words mean nothing.
    return { data: null, error: { name, message, code, hint, details: status ? details : undefined, status } };
  }
  const [row] = (data ?? []) as ChannelMessageRow[];
  return { data: row ? mapChannelMessageRow(row) : null, error: null };
}

function findRoute({ communityId, channelId, feedAudience, meetingRoomId, meetingSessionId }: MessageSendInput) {
  if (meetingRoomId) {
    const place = { target_room_id: meetingRoomId, target_session_id: meetingSessionId ?? null };
    return ['send_meeting_chat_message', place] as const;
  }
  const place = { target_community_id: communityId, target_channel_id: channelId };
  return feedAudience
    ? (['send_channel_message_with_audience_v1', { ...place, target_feed_audience: feedAudience }] as const)
    : (['send_text_message_idempotent', place] as const);
}

/** The message that an earlier attempt stored, though its answer was lost. */
async function readStored(client: SupabaseClient, context: MessageSendContext): Promise<ChannelMessage | undefined> {
  const { data } = await client
    .from('messages')
    .select<string, ChannelMessageRow>(CHANNEL_MESSAGE_COLUMNS)
    .match({
      community_id: context.communityId,
      channel_id: context.channelId,
      author_id: context.actorId,
      client_message_id: context.clientMessageId,
    })
    .maybeSingle();
  return data ? mapChannelMessageRow(data) : undefined;
}
