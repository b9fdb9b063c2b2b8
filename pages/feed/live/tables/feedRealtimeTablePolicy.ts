export interface FeedTable {
  readonly table: string;
  /** All of them unless told. */
  readonly events?: readonly ('INSERT' | 'DELETE')[];
  /** Holds the person whose feed a row concerns. Without it everybody hears of the rows they may read. */
  readonly filterColumn?: string;
  /** Names what stands in the feed. */
  readonly sourceColumn?: string;
  /** A new row is a new entry of the feed, so it doesn't wait for others. */
  readonly isEntry?: boolean;
}

/**
 * What changes the home feed. Ordinary messages, reactions and comments don't: what of them belongs to the feed comes as
 * a mention or a publication. Of radio and podcasts only the beginning and the end count, not their listeners.
 */
export const feedRealtimeTablePolicy: readonly FeedTable[] = [
  { table: 'content_mentions', filterColumn: 'mentioned_user_id', sourceColumn: 'source_id', isEntry: true },
  { table: 'feed_message_publications', sourceColumn: 'message_id', isEntry: true },
  { table: 'user_follows', filterColumn: 'follower_id' },
  { table: 'saved_messages', filterColumn: 'user_id' },
  { table: 'read_states', filterColumn: 'user_id' },
  { table: 'audio_feed_read_states', filterColumn: 'user_id' },
  { table: 'saved_audio_items', filterColumn: 'user_id' },
  { table: 'radio_sessions', events: ['INSERT', 'DELETE'], sourceColumn: 'id' },
  { table: 'podcast_episodes', events: ['INSERT', 'DELETE'], sourceColumn: 'id' },
];
