import type { ServiceResult } from '#core/values/serviceResult.ts';
import { loan } from '../lending/loan.ts';

export interface ConversationNews {
  readonly person: { readonly userId: string; readonly displayName: string };
  /** What the person has not read yet, the newest last. Empty once they have, wherever that was. */
  readonly messages: readonly { readonly id: string; readonly text: string; readonly createdAt: string }[];
}

/** What is new in a conversation, and a way to answer at once. */
export const conversationNews = loan<ConversationNews, { reply(text: string): Promise<ServiceResult<boolean>> }>(
  'conversationNews',
);
