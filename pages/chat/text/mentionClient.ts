/** Where somebody is mentioned decides who hears of it. */
export type MentionSurface = 'public' | 'private' | 'secret' | 'dm';

export interface MentionContext {
  readonly actorId?: string | undefined;
  readonly communityId?: string | undefined;
  readonly channelId?: string | undefined;
  readonly surface: MentionSurface;
}

/** Somebody whom the writer may mean. */
export interface MentionCandidate {
  readonly userId: string;
  readonly handle: string;
  readonly displayName: string;
  /** 1 for a friend, 2 for a member of the community, 3 for anybody else. */
  readonly rank: number;
  /** Says that this person won't hear of the mention; `mentionCopy` has the reason in words. */
  readonly noteCode: string | null;
}

export interface MentionClient {
  /** Friends come first. Nobody when it fails. */
  searchMentionCandidates(prefix: string, context: MentionContext): Promise<readonly MentionCandidate[]>;
  /** Finds out who is named in a text; `mentionIdentityCache` knows them afterwards. */
  resolveMentionHandles(body: string): Promise<void>;
  /** Answers whether it was saved. */
  setMentionNotificationPreferences(
    audience: 'everyone' | 'following_friends' | 'nobody',
    inAppDesktop: boolean,
    email: boolean,
  ): Promise<boolean>;
}

export declare const mentionClient: MentionClient;
