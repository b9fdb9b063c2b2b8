import { kept } from '#shell/kernel/kept.ts';
import { type DirectMessageApi, directMessageApi } from './directMessageApi.ts';

/** What a person changes of a whole conversation, for themselves. */
export type ConversationChanges = Pick<
  DirectMessageApi,
  | 'setDirectConversationMuted'
  | 'setDirectConversationPinned'
  | 'setDirectConversationArchived'
  | 'acceptDirectMessageRequest'
  | 'markDirectConversationRead'
>;

export const conversationChanges = kept('conversationChanges', (): ConversationChanges => directMessageApi);
