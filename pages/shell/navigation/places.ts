import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { BusinessLinkTarget } from '../links/businessLinkRoutes.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import type { ViewName } from './views.ts';

type Nothing = Record<never, never>;

/** What a view can be opened at. The communities' views show what `workspace.selection` says. */
interface Details {
  /** Instead of the feed: everything that the notifications tell, a search, or one shared message. */
  mentionFeed: { readonly surface?: 'notifications' | 'search'; readonly publicPostUrl?: string };
  /** The message that is shown and marked. */
  community: { readonly messageId?: string };
  communityHome: { readonly communityId: string };
  discovery: { readonly query?: string };
  /** With a person instead of a conversation, theirs is found or begun. */
  directMessages: { readonly conversationId?: string; readonly groupId?: string; readonly userId?: string };
  friends: { readonly tab?: 'pending' | 'suggestions' };
  /** One of the first three, or nothing for the person's own. `returnTo` is where the way back leads. */
  profile: {
    readonly member?: WorkspaceMember;
    readonly userId?: string;
    readonly username?: string;
    readonly tab?: string;
    readonly returnTo?: Place;
  };
  events: { readonly eventId?: string; readonly createEvent?: boolean };
  clips: { readonly clipId?: string };
  live: {
    readonly liveSessionId?: string;
    readonly replayId?: string;
    /** The clip that the replay was opened from. */
    readonly sourceClipId?: string;
    readonly studioSessionId?: string;
    readonly goLive?: boolean;
  };
  support: { readonly source?: string; readonly topic?: string };
  businessProfile: { readonly target: BusinessLinkTarget };
  businessProduct: { readonly target: BusinessLinkTarget };
  /** `unreachable` may well exist: nobody could be asked. What opens later over a page lies over `returnTo`. */
  notFound: {
    readonly unreachable?: Extract<PlaceLink, { type: 'profile' | 'publicAddress' }>;
    readonly returnTo?: Place;
  };
}

type DetailsOf<View extends ViewName> = View extends keyof Details ? Details[View] : Nothing;

export type PlaceOf<View extends ViewName> = { readonly view: View } & DetailsOf<View>;

/** Where a person is: the view, and what it shows. */
export type Place = { [View in ViewName]: PlaceOf<View> }[ViewName];

/** Views that need no details go by their name alone. */
export type Destination = Place | PlainView;

export type PlainView = { [View in ViewName]: Nothing extends DetailsOf<View> ? View : never }[ViewName];
