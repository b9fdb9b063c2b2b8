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
