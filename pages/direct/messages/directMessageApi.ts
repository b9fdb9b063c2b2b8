import { regionalSafetyService } from '#account/eligibility/regionalSafetyService.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type DirectMessage, type DirectMessageRow, mapDirectMessageRow } from '../records/directMessage.ts';

interface DirectSendInput {
  readonly conversationId: string;
  readonly body: string;
  /** Whoever tries again passes the same, so that the message is stored once. */
  readonly clientMessageId: string;
}

const longestBody = 4_000;

const refusals = {
  open: failure('REQUEST_FAILED', 'Corvela could not create or open this direct conversation.'),
  send: failure('REQUEST_FAILED', 'The direct message could not be sent.'),
  input: failure('VALIDATION_ERROR', 'A valid conversation and message or attachment are required.'),
};

/** Conversations with one other person, as the backend keeps them. */
export function createDirectMessageApi(backend: ServiceBackend) {
  const { getClient } = backend;
  return {
    /** Answers the conversation's id. People who want no messages from this person refuse with `DM_PRIVACY_DENIED`. */
    async createOrOpenDirectConversation(userId: string): Promise<ServiceResult<string>> {
      const checked = await regionalSafetyService.checkOperation(backend, 'dm_start', userId);
      if (!checked.ok) return checked;
      return ask(
        getClient,
        client => client.rpc('create_direct_conversation', { other_user_id: userId }),
        refusals.open,
        (conversationId: string | null) => conversationId,
      );
    },

    async sendDirectMessage({
      conversationId,
      body,
      clientMessageId,
    }: DirectSendInput): Promise<ServiceResult<DirectMessage>> {
      const text = body.trim();
      if (!text || text.length > longestBody) return refusals.input;
      const message = {
        target_conversation_id: conversationId,
        message_body: text,
        target_client_message_id: clientMessageId,
        target_reply_to_message_id: null,
        target_attachments: [],
      };
      return ask(
        getClient,
        client => client.rpc('send_direct_message_v3', message),
        refusals.send,
        (row: DirectMessageRow | null) => row && mapDirectMessageRow(row),
      );
    },
  };
}

export type DirectMessageApi = ReturnType<typeof createDirectMessageApi>;

export const directMessageApi = createDirectMessageApi(serviceBackend);
