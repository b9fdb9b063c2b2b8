import type { EdgeApiFailure } from '../contract/edgeApi.ts';

export class TransportFailure extends Error {
  override readonly name = 'TransportFailure';
  readonly code: EdgeApiFailure;

  constructor(code: EdgeApiFailure) {
    super(code);
    this.code = code;
  }
}
