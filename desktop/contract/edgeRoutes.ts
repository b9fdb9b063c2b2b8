import { isUuid } from './exchanges/reader.ts';

/** What a serverless function takes and gives. Sizes are bytes, times are milliseconds. */
export interface EdgeRoute {
  /** The only one, where there is only one. */
  method?: 'GET' | 'POST';
  /** A query comes with its question mark. */
  takesQuery(query: string, method: string): boolean;
  requestHeaders: readonly string[];
  /** Whether nobody may call it without an access token. */
  needsToken: boolean;
  /** Whether the host adds the page's user agent, which a page can't send itself. */
  needsUserAgent: boolean;
  longestRequest: number;
  /** From sending to the last byte of the reply. */
  timeout: number;
  mostAtOnce: number;
  replyHeaders: readonly string[];
  /** What a reply with status 200 may be. All others are as usual. */
  success: { longest: number; types?: readonly string[] };
}

const KiB = 1024;
const MiB = 1024 * KiB;

export const usualEdgeRoute: EdgeRoute = {
  takesQuery: () => true,
  requestHeaders: [
    'accept',
    'accept-language',
    'authorization',
    'apikey',
    'content-type',
    'x-client-info',
    'x-zuvan-api-version',
    'x-zuvan-client-version',
    'idempotency-key',
  ],
  needsToken: false,
  needsUserAgent: false,
  longestRequest: 64 * KiB,
  timeout: 8_000,
  mostAtOnce: 16,
  replyHeaders: [
    'content-type',
    'cache-control',
    'retry-after',
    'x-request-id',
    'x-zuvan-api-version',
    'x-zuvan-api-revision',
    'x-zuvan-min-client-version',
    'x-zuvan-recommended-client-version',
    'deprecation',
    'sunset',
    'link',
    'x-zuvan-review-subject-id',
    'x-zuvan-review-session-id',
    'x-zuvan-review-snapshot-hash',
    'x-zuvan-review-expires-at',
    'x-zuvan-media-sha256',
  ],
  success: { longest: 4 * MiB },
};

const plainPost: Partial<EdgeRoute> = { method: 'POST', takesQuery: query => query === '' };
const webhook: Partial<EdgeRoute> = { longestRequest: MiB };
const slow: Partial<EdgeRoute> = { timeout: 20_000 };

const routes: Record<string, Partial<EdgeRoute>> = {
  'accept-invite': {},
  'account-deletion': {},
  'account-deletion-finalize': {},
  'admin-health': {},
  'ads-delivery': {},
  // A proof of 48 KiB grows by a third on its way.
  'age-assurance': { longestRequest: 128 * KiB },
  'ai-translate': slow,
  'analytics-ingest': {
    ...plainPost,
    requestHeaders: ['accept', 'content-type', 'apikey', 'x-zuvan-api-version', 'x-zuvan-client-version'],
  },
  'billing-checkout': {},
  'billing-portal': {},
  'billing-webhook': webhook,
  'business-document-upload-session': {},
  'business-domain-verification-check': {},
  'business-product-media-upload-session': {},
  'business-product-root-review-media': {},
  'business-product-root-review-media-v2': {
    timeout: 24_000,
    replyHeaders: [
      ...usualEdgeRoute.replyHeaders,
      'content-length',
      'x-content-type-options',
      'x-zuvan-review-contract',
      'x-zuvan-review-product-id',
      'x-zuvan-review-revision-id',
      'x-zuvan-review-context-digest',
      'x-zuvan-review-media-id',
      'x-zuvan-review-checked-at',
      'x-zuvan-media-width',
      'x-zuvan-media-height',
    ],
  },
  'client-config': {},
  'clip-playback': {
    method: 'GET',
    takesQuery: namesClip,
    needsToken: true,
    timeout: 24_000,
    mostAtOnce: 2,
    // A clip is played as it comes, so nothing else may pass for one.
    success: { longest: 20 * MiB, types: ['video/mp4', 'video/webm'] },
  },
  'complete-direct-message-attachment-scan': {},
  'complete-message-attachment-scan': {},
  'create-message-attachment-upload': {},
  'email-api': {},
  'epic-auth': {},
  'get-email-verification-status': {},
  health: {},
  'health/live': {},
  'health/ready': {},
  'iyzico-webhook': webhook,
  'live-captions': slow,
  'live-dub-voice': {
    ...slow,
    takesQuery: (query, method) =>
      method === 'POST' && /^\?action=(?:state|create|sample|challenge|verify|train|refresh|delete)$/.test(query),
    longestRequest: 2 * MiB,
  },
  'livekit-moderation': {},
  'livekit-token': {},
  'livekit-webhook': { longestRequest: 256 * KiB },
  'meeting-captions': {},
  'meeting-captions-agent': {},
  'meeting-join': {},
  'meeting-token': {},
  'moderation-helper': {},
  'notification-fanout': {},
  'payout-onboarding-link': {},
  'registration-gateway': { ...plainPost, needsUserAgent: true },
  'resend-email-verification': {},
  'secret-community-verification': {},
  'send-email-verification': {},
  'session-continue': { longestRequest: 8 * KiB },
  'session-reauthentication': { ...plainPost, needsToken: true, longestRequest: 2 * KiB },
  'steam-auth': {},
  'support-subscription': {},
  // Everything that a person ever wrote.
  'user-data-export': { timeout: 24_000, success: { longest: 20 * MiB } },
  'validate-file': {},
  'verification-account-session': {},
  'verified-payment': {},
  'voice-call-authorize': {},
  'voice-occupancy': {},
  'webhook-message': {},
  'webhooks-payout-provider': webhook,
};

/** Every function that a page can call through the host, by what follows `/functions/v1/` in its path. */
export const EDGE_ROUTES: ReadonlyMap<string, EdgeRoute> = new Map(
  Object.entries(routes).map(([name, own]) => [name, { ...usualEdgeRoute, ...own }]),
);

function namesClip(query: string): boolean {
  const parameters = new URLSearchParams(query);
  const kind = parameters.get('kind') ?? '';
  const names = [...parameters.keys()].sort().join();
  if (!['clip', 'replay'].includes(kind) || !isUuid(parameters.get('id'))) return false;
  return (
    names === 'id,kind' || (names === 'id,kind,sourceClip' && kind === 'replay' && isUuid(parameters.get('sourceClip')))
  );
}
