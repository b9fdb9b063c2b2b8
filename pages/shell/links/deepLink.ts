import type { BusinessLinkTarget } from './businessLinkRoutes.ts';
import type { TeamInvitationLink } from './teamInvitationLink.ts';

/** Proof that somebody has been at a provider, in their mailbox or on the account site. */
export type SignInLink =
  | ({ readonly type: 'authCallback'; readonly provider: LinkProvider; readonly state: string } & ProviderProof)
  | ({ readonly type: 'sessionContinue' } & ({ readonly nonce: string } | { readonly error: string }))
  | ({ readonly type: 'passwordRecovery' } & MailProof<'recovery'>)
  | ({ readonly type: 'emailVerification' } & MailProof<'signup' | 'email_change'>);

export type LinkProvider = 'google' | 'apple' | 'steam' | 'epic';

/** Google and Apple give a code, Steam and Epic an exchange. */
type ProviderProof = { readonly code: string } | { readonly exchange: string } | { readonly error: string };

export type MailProof<AuthType> =
  { readonly tokenHash: string; readonly authType: AuthType } | { readonly code: string } | { readonly error: string };

interface MeetingRoom {
  readonly communityId: string;
  readonly channelId?: string;
  readonly roomId: string;
  readonly sessionId?: string;
}

/** A place in the application. Whether the person may go there is decided later. */
export type PlaceLink =
  /** Only brings the application forward. */
  | { readonly type: 'authOpen' }
  | { readonly type: 'business'; readonly target: BusinessLinkTarget }
  /** To whoever is invited into the team of a business. */
  | { readonly type: 'businessTeam'; readonly invitation?: TeamInvitationLink }
  | { readonly type: 'invite'; readonly code: string }
  | {
      readonly type: 'community';
      readonly communityId: string;
      readonly channelId?: string;
      readonly messageId?: string;
    }
  | { readonly type: 'clips'; readonly clipId: string }
  | { readonly type: 'event'; readonly eventId: string }
  | { readonly type: 'liveNow'; readonly liveSessionId: string }
  | { readonly type: 'profileUser'; readonly userId: string }
  /** `tab` names a part of the page. */
  | { readonly type: 'profile'; readonly username: string; readonly tab?: string }
  | { readonly type: 'radio'; readonly communityId: string; readonly sessionId: string }
  | { readonly type: 'podcast'; readonly communityId: string; readonly episodeId: string }
  | ({ readonly type: 'meeting'; readonly inviteToken?: string } & MeetingRoom)
  | ({ readonly type: 'meetingChat'; readonly messageId?: string } & MeetingRoom)
  | { readonly type: 'friends' }
  | { readonly type: 'directMessage'; readonly conversationId: string }
  | { readonly type: 'publicPost'; readonly url: string }
  | { readonly type: 'publicAddress'; readonly communitySlug: string; readonly eventSlug?: string };

export type DeepLinkAction = SignInLink | PlaceLink;

export type DeepLinkRefusal =
  | 'INVALID_DEEP_LINK'
  | 'UNSUPPORTED_DEEP_LINK_PROTOCOL'
  | 'UNSUPPORTED_DEEP_LINK_ROUTE'
  | 'INVALID_AUTH_CALLBACK'
  | 'INVALID_PASSWORD_RECOVERY_LINK'
  | 'INVALID_EMAIL_VERIFICATION_LINK'
  | 'INVALID_BUSINESS_LINK'
  | 'INVALID_INVITE_CODE'
  | 'INVALID_COMMUNITY_ID'
  | 'INVALID_CHANNEL_LINK'
  | 'INVALID_MEETING_INVITE_LINK'
  | 'INVALID_MESSAGE_LINK'
  | 'INVALID_MEETING_CHAT_LINK'
  | 'INVALID_MEETING_LINK';

export type DeepLinkParseResult =
  | { readonly ok: true; readonly url: string; readonly action: DeepLinkAction }
  | { readonly ok: false; readonly reason: DeepLinkRefusal };

const signInTypes: readonly DeepLinkAction['type'][] = [
  'authCallback',
  'sessionContinue',
  'passwordRecovery',
  'emailVerification',
];

export const isSignInLink = (action: DeepLinkAction): action is SignInLink => signInTypes.includes(action.type);

/** For people who may be nowhere inside yet. */
export const isInvitation = (link: DeepLinkAction): link is Extract<PlaceLink, { type: 'invite' | 'meeting' }> =>
  link.type === 'invite' || (link.type === 'meeting' && link.inviteToken !== undefined);

export const accept = (url: string, action: DeepLinkAction): DeepLinkParseResult => ({ ok: true, url, action });

export const refuse = (reason: DeepLinkRefusal): DeepLinkParseResult => ({ ok: false, reason });
