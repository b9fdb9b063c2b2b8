import type { ReadableStore } from '#core/state/store.ts';
import type { PersonPreview } from '#people/records/toStranger.ts';

/** What has become of the person in a community, or what those who look after it are told. */
export type MembershipEvent =
  | ('requested' | 'joined' | 'reported')
  | ('accepted' | 'declined' | 'owned' | 'promoted')
  | ('timedOut' | 'removed' | 'banned' | 'unbanned');

/** What has become of something planned, or of the person's place there. */
export type PlannedEventNews =
  'invited' | 'requested' | 'admitted' | 'moved' | 'relocated' | 'cancelled' | 'reminder' | 'begins';

export type ApplicationProgram = 'creator' | 'partner' | 'business';

/** What has become of an application: more is asked for, it is decided, or there is something to talk about. */
export type ApplicationNews = 'asked' | 'renew' | 'approved' | 'declined' | 'offered' | 'agreed' | 'written';

/** What operators have decided about a product that somebody's business wants to publish. */
export type ProductReviewNews = 'approved' | 'requires_changes' | 'rejected' | 'suspended';

/** What they have decided about one of its ad campaigns. */
export type CampaignReviewNews = Exclude<ProductReviewNews, 'suspended'>;

/** What a notification says, where the page has the words for it in every language. */
export type LocalNotificationCopy =
  | { readonly kind: 'channelStatus'; readonly event: 'enabled' | 'grace'; readonly graceUntil?: string }
  | {
      readonly kind: 'channelPrice';
      readonly channel: string;
      readonly tier: 1 | 2 | 3;
      readonly beforeMinor: number;
      readonly beforeCurrency: string;
      readonly afterMinor: number;
      readonly protectUntil: string;
    }
  | { readonly kind: 'reward'; readonly rule: string; readonly revoked: boolean }
  | { readonly kind: 'friend'; readonly event: 'requested' | 'accepted'; readonly actor?: string }
  | { readonly kind: 'follow'; readonly actor: string }
  | { readonly kind: 'live'; readonly actor: string; readonly stream: string }
  | { readonly kind: 'followRequest'; readonly event: 'requested' | 'approved'; readonly actor: string }
  | {
      readonly kind: 'plannedEvent';
      readonly event: PlannedEventNews;
      readonly title: string;
      readonly startsAt: string;
      /** Of a whole day, which has the same date for everybody. */
      readonly timeZone?: string;
      /** Where people meet. */
      readonly venue?: string;
      readonly place: string;
    }
  | {
      readonly kind: 'membership';
      readonly event: MembershipEvent;
      readonly about: string;
      /** When a time-out ends. */
      readonly until?: string | undefined;
      /** What moderators say to it. */
      readonly reason?: string | undefined;
    }
  | {
      readonly kind: 'missedCall';
      readonly isVideo: boolean;
      readonly about: string;
      readonly place: string;
      /** Of a call between two, which can be returned. */
      readonly conversationId?: string | undefined;
    }
  | {
      readonly kind: 'priceDrop';
      readonly product: string;
      readonly business: string;
      readonly amountMinor: number;
      readonly currency: string;
    }
  | {
      readonly kind: 'productQuestion';
      readonly actor: string;
      readonly product: string;
      readonly business: string;
      readonly organizationId: string;
    }
  /** With the creator's own words, if there are any. */
  | { readonly kind: 'giftThanks'; readonly actor: string; readonly words: string }
  | { readonly kind: 'secretInvite'; readonly community: string }
  | { readonly kind: 'businessInvitation'; readonly actor: string; readonly business: string }
  /** The person does something else in the team of a business now, or nothing any more. */
  | {
      readonly kind: 'businessRole';
      readonly event: 'changed' | 'removed';
      readonly business: string;
      readonly organizationId: string;
    }
  | {
      readonly kind: 'campaignReview';
      readonly event: CampaignReviewNews;
      readonly campaign: string;
      readonly organizationId: string;
    }
  | {
      readonly kind: 'productReview';
      readonly event: ProductReviewNews;
      readonly product: string;
      readonly productId: string;
      readonly organizationId: string;
    }
  | {
      readonly kind: 'categoryReview' | 'profileReview';
      readonly event: 'approved' | 'rejected';
      readonly business: string;
      readonly organizationId: string;
    }
  /** Something that the person wrote was taken away from everybody else. */
  | { readonly kind: 'hiddenText'; readonly text: string; readonly place: string }
  /** What operators answered somebody who objected to a decision about them. */
  | { readonly kind: 'moderationAppeal'; readonly outcome: 'accepted' | 'denied' }
  | { readonly kind: 'application'; readonly program: ApplicationProgram; readonly event: ApplicationNews }
  | {
      readonly kind: 'meeting';
      readonly event: 'requested' | 'admitted' | 'denied' | 'expired' | 'cancelled';
      readonly room: string;
    }
  | {
      readonly kind: 'radio';
      readonly event: 'live' | 'starts_soon' | 'schedule_changed' | 'cancelled';
      readonly show: string;
      readonly startsAt: string;
    };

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

/** Tells of something written in a channel that didn't call for the person. */
export const isChannelNews = ({ preferenceCategory }: NotificationItem): boolean =>
  preferenceCategory === 'community_announcement' || preferenceCategory === 'message';

export const countUnread = ({ items }: NotificationInbox): number => items.filter(({ readAt }) => !readAt).length;
