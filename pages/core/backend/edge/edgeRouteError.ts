import type { EdgeApiFailure } from '#contract/edgeApi.ts';

/** Makes the page's HTTP call fail, as a network failure does. */
export class EdgeRouteError extends Error {
  readonly code: EdgeApiFailure | 'INVALID_RESPONSE';

  constructor(code: EdgeApiFailure | 'INVALID_RESPONSE') {
    super(code);
    this.name = 'EdgeRouteError';
    this.code = code;
  }
}
