/** A call of one of the backend's serverless functions, which the host performs for its packaged main page. */
export interface EdgeApiRequest {
  /** Path and query, from `/functions/v1/` on. */
  path: string;
  method: 'GET' | 'POST';
  /** By lower-case name. */
  headers: Record<string, string>;
  bodyBase64?: string;
}

export type EdgeApiResponse =
  | { ok: true; status: number; headers: Record<string, string>; bodyBase64: string }
  | { ok: false; code: EdgeApiFailure };

export const edgeApiFailures = [
  'UNTRUSTED_IPC_SENDER',
  'API_NOT_CONFIGURED',
  'INVALID_REQUEST',
  'METHOD_NOT_ALLOWED',
  'PATH_NOT_ALLOWED',
  'HEADERS_NOT_ALLOWED',
  'BODY_TOO_LARGE',
  'RATE_LIMITED',
  'REQUEST_TIMEOUT',
  'NETWORK_ERROR',
  'RESPONSE_TOO_LARGE',
] as const;

export type EdgeApiFailure = (typeof edgeApiFailures)[number];

export const edgeRequestHeaders: readonly string[] = [
  'accept',
  'accept-language',
  'authorization',
  'apikey',
  'content-type',
  'x-client-info',
  'x-zuvan-api-version',
  'x-zuvan-client-version',
  'idempotency-key',
];

export const edgeResponseHeaders: readonly string[] = [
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
];

/** Bytes of a reply. A clip is the one reply that may be long. */
export const edgeReplyLimit = 4 * 1024 * 1024;
export const edgeClipLimit = 20 * 1024 * 1024;

const slowRoutes = ['ai-translate', 'live-captions', 'live-dub-voice'];

/** How long a route of the serverless functions may take, in milliseconds. */
export function edgeRouteTimeout(route: string): number {
  if (route === 'clip-playback') return 24_000;
  return slowRoutes.includes(route) ? 20_000 : 8_000;
}

/** A clip is played as it comes, so nothing else may pass for one. */
export const isClipMedia = (contentType: string | null | undefined): boolean =>
  ['video/mp4', 'video/webm'].includes(contentType?.split(';')[0] ?? '');
