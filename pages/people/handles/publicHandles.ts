import type { HANDLE_AVAILABILITY_STATES } from '#core/identifiers/publicIdentifier.ts';
import type { RenameLimits } from '#core/identifiers/renameLimits.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { service } from '#shell/kernel/service.ts';

export type HandleAvailability = (typeof HANDLE_AVAILABILITY_STATES)[number] | 'UNKNOWN';

interface HandleOwner {
  readonly status: 'found';
  readonly userId: string;
  readonly handle: string;
}

/** The signed-in person's own handle, and when it can be another. */
export interface PublicHandleState extends RenameLimits {
  readonly handle: string | null;
  readonly setupRequired: boolean;
  /** Given up last. */
  readonly oldHandle: string | null;
}

/** The names under which people's public addresses are found. */
export interface PublicHandles {
  getMine(): Promise<ServiceResult<PublicHandleState>>;
  checkAvailability(handle: string): Promise<HandleAvailability>;
  claim(handle: string): Promise<ServiceResult<PublicHandleState>>;
  change(handle: string): Promise<ServiceResult<PublicHandleState>>;
  /** Finds whoever has the handle, or had it not long ago, under the name that they have now. */
  resolve(handle: string): Promise<HandleOwner | { status: 'unknown' | 'unreachable' }>;
}

/**
 * Provided by the profiles, which also raise `zuvan:public-handle-changed` after each change and
 * `zuvan:public-handle-redirect` with the old and the new handle.
 */
export const publicHandles = service<PublicHandles | null>('publicHandles', null);
