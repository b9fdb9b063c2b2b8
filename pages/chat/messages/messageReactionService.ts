import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { inParts } from '#core/values/inParts.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { ReactionSummary } from './channelMessage.ts';

interface ReactionChange {
  readonly messageId: string;
  readonly emoji: string;
}

/** Somebody who reacted to a message or answered it, as the backend tells it. */
interface EngagementPerson {
  readonly message_id: string;
  readonly kind: 'reaction' | 'comment';
  readonly user_id: string;
  readonly display_name: string;
  /** How many did the same. */
  readonly participant_count: number;
  readonly reaction_emoji?: string | null;
}

export interface MessageReactionService {
  /** Answers of the last two seconds are used again, unless they have to be `fresh`. */
  listSummaries(
    messageIds: readonly string[],
    options?: { fresh?: boolean },
  ): Promise<ServiceResult<readonly ReactionSummary[]>>;
  /** Both answer what the message's emoji counts afterwards. */
  addReaction(change: ReactionChange): Promise<ServiceResult<ReactionSummary>>;
  removeReaction(change: ReactionChange): Promise<ServiceResult<ReactionSummary>>;
  listFeedEngagementPeople(messageIds: readonly string[]): Promise<ServiceResult<readonly EngagementPerson[]>>;
}

const idsPerRequest = 100;
const lifetime = 2_000;
const longestEmoji = 64;
const sharedKey = 'reactions:';
const refusals = {
  list: failure('REACTION_SUMMARY_FAILED', 'Corvela could not load reaction summaries.'),
  people: failure('ENGAGEMENT_PEOPLE_FAILED', 'Corvela could not load who reacted to posts.'),
  change: failure('REACTION_MUTATION_FAILED', 'Corvela could not update this reaction.'),
};

interface ReactionSummaryRow {
  message_id: string;
  emoji: string;
  reaction_count: unknown;
  reacted_by_current_user: unknown;
}

export function createMessageReactionService({
  getClient,
  requests,
}: Pick<ServiceBackend, 'getClient' | 'requests'>): MessageReactionService {
  const readSummaries = (ids: string[]): Promise<ServiceResult<ReactionSummary[]>> =>
    ask(
      getClient,
      client => client.rpc('list_message_reaction_summaries', { target_message_ids: ids }),
      refusals.list,
      (rows: ReactionSummaryRow[] | null) => (rows ?? []).map(toSummary),
    );

  async function setReaction(
    { messageId, emoji }: ReactionChange,
    target_reacted: boolean,
  ): Promise<ServiceResult<ReactionSummary>> {
    if (!messageId.trim()) return failure('VALIDATION_ERROR', 'Message ID is required.');
    if (!emoji.trim() || emoji.length > longestEmoji) {
      return failure('VALIDATION_ERROR', 'Choose a valid reaction emoji.');
    }
    const change = { target_message_id: messageId, target_emoji: emoji.trim(), target_reacted };
    const changed = await ask(
      getClient,
      client => client.rpc('set_message_reaction', change),
      refusals.change,
      (rows: ReactionSummaryRow[] | null) => rows?.[0] && toSummary(rows[0]),
    );
    requests.invalidatePrefix(sharedKey);
    return changed;
  }

  return {
    async listSummaries(messageIds, { fresh = false } = {}) {
      const ids = [...new Set(messageIds)].filter(Boolean);
      if (!ids.length) return { ok: true, data: [] };
      if (fresh) requests.invalidatePrefix(sharedKey);
      const answers = await Promise.all(
        inParts(ids, idsPerRequest).map(part => {
          const key = sharedKey + part.toSorted().join();
          return requests.share(key, lifetime, () => readSummaries(part), { cacheIf: answer => answer.ok });
        }),
      );
      const failed = answers.find(answer => !answer.ok);
      return failed ?? { ok: true, data: answers.flatMap(answer => (answer.ok ? answer.data : [])) };
    },

    addReaction: change => setReaction(change, true),
    removeReaction: change => setReaction(change, false),

    listFeedEngagementPeople: target_message_ids =>
      ask(
        getClient,
        client => client.rpc('list_feed_engagement_people_v2', { target_message_ids }),
        refusals.people,
        (people: EngagementPerson[] | null) => people ?? [],
      ),
  };
}

export const messageReactionService = createMessageReactionService(serviceBackend);

const toSummary = (row: ReactionSummaryRow): ReactionSummary => ({
  messageId: row.message_id,
  emoji: row.emoji,
  count: Math.max(0, Number(row.reaction_count) || 0),
  reactedByCurrentUser: row.reacted_by_current_user === true,
});
