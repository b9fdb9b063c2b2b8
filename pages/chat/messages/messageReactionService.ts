import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ReactionSummary } from './channelMessage.ts';

export interface ReactionChange {
  readonly messageId: string;
  readonly emoji: string;
}

/** Somebody who reacted to a message or answered it, as the backend tells it. */
export interface EngagementPerson {
  readonly message_id: string;
  readonly kind: 'reaction' | 'comment';
  readonly user_id: string;
  readonly display_name: string;
  /** How many did the same. */
  readonly participant_count: number;
  readonly reaction_emoji?: string | null;
}

export interface MessageReactionService {
  /** Answers given within the last two seconds are used again, unless they have to be `fresh`. */
  listSummaries(
    messageIds: readonly string[],
    options?: { fresh?: boolean },
  ): Promise<ServiceResult<readonly ReactionSummary[]>>;
  /** Both answer what the message's emoji counts afterwards. */
  addReaction(change: ReactionChange): Promise<ServiceResult<ReactionSummary>>;
  removeReaction(change: ReactionChange): Promise<ServiceResult<ReactionSummary>>;
  /** Nobody when it fails. */
  listFeedEngagementPeople(messageIds: readonly string[], signal: AbortSignal): Promise<readonly EngagementPerson[]>;
}

export declare const messageReactionService: MessageReactionService;
