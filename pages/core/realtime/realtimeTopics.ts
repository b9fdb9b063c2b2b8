const directConversation = (conversationId: string) => `dm:conversation:${conversationId}`;

/** The names under which pages meet on realtime channels. */
export const realtimeTopics = {
  messages: (communityId: string, channelId: string) => `room:community:${communityId}:channel:${channelId}`,
  communityMessages: (communityId: string) => `room:community:${communityId}:all-visible-channels`,
  presence: (communityId: string) => `presence:community:${communityId}`,
  voiceRooms: (communityId: string) => `voice:community:${communityId}`,
  typing: (communityId: string, channelId: string) => `typing:community:${communityId}:channel:${channelId}`,
  directMessages: directConversation,
  directTyping: directConversation,
  directActive: (conversationId: string) => `dm:data:conversation:${conversationId}:active`,
  directList: (userId: string) => `dm:list:${userId}`,
  directReactions: (id: string) => `dm:reactions:${id}`,
  directPresence: (userId: string) => `dm-presence:${userId}`,
  friendPresence: (userId: string) => `friend-presence:${userId}`,
  feed: (userId: string) => `feed:${userId}`,
  radioCatalog: (discriminator: string | number) => `radio:catalog:${discriminator}`,
  podcastCatalog: (discriminator: string | number) => `podcast:catalog:${discriminator}`,
};
