import type { ReadableStore } from '#core/state/store.ts';
import type { PersonPreview } from '#people/records/toStranger.ts';
import type { LocalNotificationCopy } from './noticeKinds.ts';

export interface RenderedNotificationCopy {
  readonly title: string;
  readonly preview: string;
  /** Where it comes from. */
  readonly context: string;
  readonly desktopBody: string;
}

/** An entry of the inbox. */
export interface NotificationItem {
  /** The backend's, or one that the page made up. */
  readonly id: string;
  readonly category: 'mention' | 'reply' | 'reaction' | 'dm' | 'event' | 'system';
  readonly title: string;
  readonly preview: string;
  /** Counts in place of the texts. */
  readonly localCopy?: LocalNotificationCopy;
  readonly rewardGrantId?: string;
  readonly friendRequestId?: string;
  /** Says more exactly than the category what it is about. */
  readonly preferenceCategory?: string;
  readonly createdAt: string;
  /** Absent while it is unread. */
  readonly readAt?: string;
  readonly actorId?: string;
  readonly actor?: PersonPreview;
  readonly context: {
    readonly kind: string;
    readonly label: string;
    readonly communityId?: string;
    readonly channelId?: string;
    readonly messageId?: string;
    readonly podcastEpisodeId?: string;
    readonly radioSessionId?: string;
    readonly meetingRoomId?: string;
    readonly meetingSessionId?: string;
    readonly meetingStartsAt?: string;
    readonly deepLink?: string;
    readonly userId?: string;
  };
}

export interface NotificationInbox {
  /** The newest first. */
  readonly items: readonly NotificationItem[];
  /** They have never been read: nobody knows whether there are any. */
  readonly isLoading: boolean;
  /** The last attempt to read them: what is there may be out of date. */
  readonly readFailed: boolean;
}

/** What happened while the person looked elsewhere. Changes show at once and reach the backend by themselves. */
export interface NotificationCenter extends ReadableStore<NotificationInbox> {
  /** Something that the page noticed itself. It stands there until the application ends, unless settings keep it out. */
  add(item: NotificationItem): void;
  markRead(id: string): void;
  markAllRead(): void;
  delete(id: string): void;
  retryRemoteRead(): void;
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

export const countUnread = ({ items }: NotificationInbox): number => items.filter(({ readAt }) => !readAt).length;
