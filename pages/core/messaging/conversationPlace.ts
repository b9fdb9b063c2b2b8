/** Where people write to each other: a channel or a direct conversation. */
export type ConversationPlace =
  { readonly communityId: string; readonly channelId: string } | { readonly directConversationId: string };
