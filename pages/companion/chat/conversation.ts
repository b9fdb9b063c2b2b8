import type { ChannelHistory } from '#chat/history/channelHistory.ts';
import type { ChannelPlace, MessagePlace } from '#chat/history/channelMessages.ts';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { MessageDraft } from '#chat/sending/sendMessage.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ConversationChanges } from '#direct/messages/conversationChanges.ts';
import type { DirectConversation } from '#direct/records/directConversation.ts';
import type { FriendState } from '#people/relations/friendState.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import { loan } from '../lending/loan.ts';
import type { Translates } from '../translation/lentTranslation.ts';

export interface LentConversation {
  readonly conversation: DirectConversation;
  readonly history: ChannelHistory;
  readonly calls: readonly DirectCallRecord[];
  /** The ids of those who are typing, once the window has joined them. */
  readonly typing: readonly string[];
  /** Of the person's friends and requests only what concerns the other one. */
  readonly friendship: FriendState;
}

export type HistoryStep = 'refresh' | 'loadOlder' | 'loadNewer' | 'returnToNewest';

export type TypingStep = 'join' | 'start' | 'stop' | 'leave';

/** One conversation of the main window: its messages, its outbox, its read mark. */
export const conversation = loan<
  LentConversation,
  ConversationChanges &
    Pick<Translates, 'translate'> & {
      send(place: ChannelPlace, draft: Omit<MessageDraft, 'poll'>): Promise<ServiceResult<boolean>>;
      retry(place: ChannelPlace, message: WorkspaceMessage): ServiceResult;
      removeUnsent(place: ChannelPlace, message: WorkspaceMessage): ServiceResult;
      edit(message: WorkspaceMessage, body: string): Promise<ServiceResult<boolean>>;
      remove(message: WorkspaceMessage): ServiceResult;
      react(message: WorkspaceMessage, emoji: string): ServiceResult;
      read(step: HistoryStep, place: ChannelPlace): Promise<ServiceResult>;
      type(step: TypingStep): ServiceResult;
      showMessage(place: MessagePlace): Promise<ServiceResult<boolean>>;
      refreshList(): Promise<ServiceResult>;
      markCallsRead(conversationId: string): Promise<ServiceResult>;
      removeCall(call: DirectCallRecord): Promise<ServiceResult>;
      call(conversationId: string, userId: string, type: 'voice' | 'video'): Promise<ServiceResult>;
    }
>('conversation');
