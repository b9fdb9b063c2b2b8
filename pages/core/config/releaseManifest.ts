/*
 * Holds the product's features with their place in the first release and answers whether one is on
 * in this build. The table pairs a classification with a reason, and the module turns each pair
 * into a frozen record as it loads. A question goes to the manifest first and, if that says no, to
 * the build's list of unreleased features. That list leaves the manifest as it is, so a record can
 * say false for a feature that this build shows.
 */
import { appConfiguration } from './appConfiguration.ts';

/**
 * Only IN_V1 turns a feature on. Moving one between the other two leaves it disabled.
 */
export type ReleaseClassification = 'IN_V1' | 'HIDDEN_FROM_V1' | 'POST_V1';

export interface ReleaseFeature {
  readonly classification: ReleaseClassification;
  /**
   * Derived from the classification, never written by hand: "feed" is IN_V1 and gets true, "radio"
   * is HIDDEN_FROM_V1 and gets false. It knows nothing of the unreleased features of a build, so
   * ask isReleaseFeatureEnabled whether to show something.
   */
  readonly enabled: boolean;
  /**
   * Words for people; nothing here decides by them. The entry for voiceRooms speaks of a blocked
   * public release, yet its IN_V1 alone makes it enabled.
   */
  readonly reason: string;
}

/**
 * The tables in releaseGates.ts and the build's list of unreleased features use these keys, so a
 * renamed key has to change there too. Within a pair the order counts, as it is taken apart by
 * position.
 */
const features = {
  desktopShell: ['IN_V1', 'Secure desktop shell and custom title bar.'],
  firstLaunch: ['IN_V1', 'Windows first-launch and onboarding flow.'],
  supabaseAuth: ['IN_V1', 'Production authentication and session restore.'],
  feed: ['IN_V1', 'Text and community activity feed without post-V1 media products.'],
  textCommunities: ['IN_V1', 'Text communities, channels, roles, membership, and moderation.'],
  textMessaging: ['IN_V1', 'Realtime text messaging with production data only.'],
  attachments: ['IN_V1', 'Validated message image attachments.'],
  replies: ['IN_V1', 'Message and direct-message replies.'],
  reactions: ['IN_V1', 'Emoji reactions.'],
  readState: ['IN_V1', 'Unread, mention, and read-state foundations.'],
  profile: ['IN_V1', 'Profile identity, avatar, cover, privacy, and verification display.'],
  businessProfiles: [
    'IN_V1',
    'Business profiles and reviewed product pages inside the existing Corvela application shell.',
  ],
  friends: ['IN_V1', 'Friend requests and relationship state.'],
  directMessages: ['IN_V1', 'Participant-only direct conversations.'],
  userSettings: [
    'IN_V1',
    'User-owned account, profile, privacy, appearance, notification, legal, and diagnostic settings.',
  ],
  communityAdmin: [
    'IN_V1',
    'Core community settings, channels, roles, members, invites, moderation, audit, and safety controls.',
  ],
  helpSupport: ['IN_V1', 'Offline core help and safe support entry points.'],
  safeDiagnostics: ['IN_V1', 'Redacted diagnostics and local recovery controls.'],
  globalSearch: ['IN_V1', 'Search limited to V1-visible entities.'],
  voiceRooms: [
    'IN_V1',
    'Voice Rooms are mandatory V1 product scope; public release remains blocked until self-hosted provider evidence passes.',
  ],
  screenShare: [
    'IN_V1',
    'Screen Share is mandatory V1 product scope; public release remains blocked until native and remote-render evidence passes.',
  ],
  radio: ['HIDDEN_FROM_V1', 'Radio data and code are retained but excluded from Corvela V1 Core.'],
  podcasts: ['HIDDEN_FROM_V1', 'Podcast data and code are retained but excluded from Corvela V1 Core.'],
  events: ['IN_V1', 'Community events, RSVP, reminders, and event discovery use the production Supabase data path.'],
  bookmarks: ['IN_V1', 'Private, user-owned bookmarks use the production Supabase data path.'],
  liveWorkspace: [
    'IN_V1',
    'The live workspace lists the community screen shares the user may see, from the SFU and the backend.',
  ],
  meetingWorkspace: ['HIDDEN_FROM_V1', 'Meeting workspace, stage, and camera surfaces are not in V1 Core.'],
  enhancedNoiseShield: ['HIDDEN_FROM_V1', 'Enhanced noise-shield controls are not release-certified for V1 Core.'],
  discoveryMarketplace: ['IN_V1', 'Public discovery marketplace is enabled on stable.'],
  platformAdminOperations: ['HIDDEN_FROM_V1', 'Internal platform operations are not a public V1 user surface.'],
  customCommunityEmoji: ['POST_V1', 'Custom community emoji administration remains after V1 Core.'],
  customCommunityStickers: ['POST_V1', 'Custom community sticker administration remains after V1 Core.'],
  bots: ['POST_V1', 'Bots are explicitly post-V1.'],
  webhooks: ['POST_V1', 'Webhooks are explicitly post-V1.'],
  plugins: ['POST_V1', 'Plugin runtime is explicitly post-V1.'],
  enterprise: ['POST_V1', 'Enterprise administration is explicitly post-V1.'],
  ssoScim: ['POST_V1', 'SSO and SCIM are explicitly post-V1.'],
  billing: ['POST_V1', 'Billing is explicitly post-V1.'],
  aiFeatures: ['POST_V1', 'AI features are explicitly post-V1.'],
  recording: ['POST_V1', 'Recording is not in V1 Core.'],
  captions: ['POST_V1', 'Captions are not in V1 Core.'],
  aiSummaries: ['POST_V1', 'AI summaries are not in V1 Core.'],
  linuxStable: ['POST_V1', 'Linux remains an engineering target, not a Corvela V1 stable platform claim.'],
  macosStable: ['POST_V1', 'macOS remains an engineering target, not a Corvela V1 stable platform claim.'],
} as const satisfies Record<string, readonly [ReleaseClassification, string]>;

/**
 * Follows the table, so a gate that names a feature without an entry doesn't compile. The manifest
 * casts to these keys because Object.fromEntries forgets them.
 */
export type ReleaseFeatureKey = keyof typeof features;

/** What belongs to the first release. The features stay in the product; the manifest decides who gets to see them. */
export const releaseManifest = Object.freeze({
  releaseId: 'zuvan-v1-core',
  version: '1.0.0',
  channel: 'stable',
  productName: 'Corvela',
  supportedPlatforms: Object.freeze(['windows']),
  features: Object.freeze(
    Object.fromEntries(
      Object.entries(features).map(([key, [classification, reason]]) => [
        key,
        Object.freeze({ classification, enabled: classification === 'IN_V1', reason }),
      ]),
    ) as Record<ReleaseFeatureKey, ReleaseFeature>,
  ),
});

/** Whether this build is for development and shows something that releases hide. */
export const showsUnreleased = (name: string): boolean =>
  appConfiguration.unreleasedFeatures.some(shown => shown === name || shown === 'all');

/**
 * The build's list can only add to the manifest, never switch a feature off. With "radio" on the
 * list, radio is on and podcasts stays off; "all" turns on both.
 */
export const isReleaseFeatureEnabled = (key: ReleaseFeatureKey): boolean =>
  releaseManifest.features[key].enabled || showsUnreleased(key);
