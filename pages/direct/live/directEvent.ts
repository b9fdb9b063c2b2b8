import type { DirectAttachment } from '../records/directAttachment.ts';
import type { DirectMessage } from '../records/directMessage.ts';
import type { DirectReadState } from '../records/directParticipant.ts';

export interface DirectReactionRow {
  readonly id: string;
  readonly message_id: string;
  readonly user_id: string;
  readonly emoji: string;
  readonly created_at: string;
}

/** What happens in direct conversations while somebody looks. */
export type DirectEvent =
  | { readonly type: 'direct_message:insert' | 'direct_message:update'; readonly message: DirectMessage }
  | { readonly type: 'direct_message:delete'; readonly conversationId: string; readonly messageId: string }
  | { readonly type: 'direct_reaction:add' | 'direct_reaction:remove'; readonly reaction: DirectReactionRow }
  | { readonly type: 'direct_attachment:add'; readonly attachment: DirectAttachment }
  | ({ readonly type: 'direct_read_state:update' } & DirectReadState)
  | { readonly type: 'direct_conversation:changed'; readonly conversationId: string }
  /** News come from now on, at first or once more: what happened before has to be read. */
  | { readonly type: 'direct_conversation:missed'; readonly wasAway: boolean };

/** The same for two reports of one change; undefined for what may be told again and again. */
export function directMessageRealtimeEventKey(event: DirectEvent): string | undefined {
  switch (event.type) {
    case 'direct_message:insert':
    case 'direct_message:update': {
      const { id, clientMessageId, createdAt, editedAt, deletedAt } = event.message;
      return [event.type, clientMessageId ?? id, createdAt, editedAt, deletedAt].join();
    }
    case 'direct_message:delete':
      return [event.type, event.messageId].join();
    case 'direct_reaction:add':
    case 'direct_reaction:remove':
      return [event.type, event.reaction.id, event.reaction.created_at].join();
    case 'direct_attachment:add':
      return [event.type, event.attachment.id].join();
    case 'direct_read_state:update': {
      const { conversationId, userId, lastReadAt, lastReadMessageId, requestState } = event;
      return [event.type, conversationId, userId, lastReadAt, lastReadMessageId, requestState].join();
    }
    default:
      return undefined;
  }
}
