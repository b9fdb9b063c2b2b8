/**
 * Describes what a card for a link can show. A result is one of three previews or a bare reason
 * why there is none, and `classification` tells them apart, so it has to be checked before any
 * other field is read. Communities and events share the fields of a place, and the people shown
 * with a community have a shape of their own.
 */
export interface PreviewMember {
  readonly userId: string;
  readonly displayName: string;
  readonly avatarUrl: string | null;
  readonly initials: string;
}

/** What isn't public about a person has no value here. */
export interface ProfilePreview {
  readonly classification: 'PROFILE';
  readonly userId: string;
  readonly displayName: string;
  readonly handle: string;
  readonly avatarUrl: string | null;
  readonly coverUrl: string | null;
  readonly accentColor: string | null;
  readonly shortTitle: string | null;
  /**
   * Null means that the number isn't known or isn't shown; 0 is a real count, and
   * linkPreviewClient takes it as a sign of a public profile.
   */
  readonly followerCount: number | null;
  readonly visibility: 'public' | 'private';
  readonly redirected: boolean;
  readonly canonicalUrl: string;
}

interface PlacePreview {
  readonly communityId: string;
  readonly iconUrl: string | null;
  readonly visibility: 'public' | 'private' | 'secret';
  readonly privacyLabel: 'invite' | 'public' | 'private';
  readonly canonicalUrl: string;
  readonly redirected: boolean;
}

/** What isn't public about a community has no value here. */
export interface CommunityPreview extends PlacePreview {
  readonly classification: 'COMMUNITY';
  readonly name: string;
  readonly description: string | null;
  readonly memberCount: number | null;
  readonly onlineCount: number | null;
  readonly mutuals: readonly PreviewMember[];
  readonly mutualCount: number;
  readonly onlineMembers: readonly PreviewMember[];
  /** What the person may do about it. */
  readonly cta: 'go' | 'join' | 'request' | 'invite';
}

/** What isn't public about an event has no value here. */
export interface EventPreview extends PlacePreview {
  readonly classification: 'EVENT';
  readonly eventId: string;
  readonly title: string;
  readonly communityName: string;
  readonly startsAt: string | null;
  readonly endsAt: string | null;
  readonly eventState: 'live' | 'ended' | 'upcoming' | null;
  readonly context: string | null;
}

/**
 * linkPreviewClient keeps these answers like any other, except UNAVAILABLE, which is asked for
 * again the next time.
 */
export interface NoPreview {
  readonly classification: 'UNKNOWN' | 'UNAUTHORIZED' | 'DELETED' | 'UNSUPPORTED' | 'UNAVAILABLE';
}

export type LinkPreviewResult = ProfilePreview | CommunityPreview | EventPreview | NoPreview;
