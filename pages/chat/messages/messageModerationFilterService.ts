export interface BlockedItem {
  readonly id: string;
  /** A word with underscores. */
  readonly rule: string;
  readonly reason: string;
  readonly createdAt: string;
}

/** Keeps floods of messages from leaving this device. A scope is a channel or anything else that people write in. */
export interface MessageModerationFilterService {
  checkMessage(communityId: string, body: string, userId: string, scope: string): { allowed: boolean; reason?: string };
  recordMessageSent(communityId: string, scope: string, userId: string): void;
  getRecentBlockedItems(communityId: string): readonly BlockedItem[];
}

export declare const messageModerationFilterService: MessageModerationFilterService;
