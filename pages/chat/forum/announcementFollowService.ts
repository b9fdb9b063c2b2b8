import type { PlainResult } from '#core/values/plainResult.ts';

export interface AnnouncementFollowing {
  readonly channelId: string;
  readonly userId: string;
  readonly following: boolean;
  /** Only members follow. */
  readonly canFollow: boolean;
}

export interface AnnouncementFollowService {
  /** Answers the new state. */
  setFollowing(change: AnnouncementFollowing): Promise<PlainResult<boolean>>;
  isFollowing(channelId: string, userId: string): Promise<boolean>;
}

export declare const announcementFollowService: AnnouncementFollowService;
