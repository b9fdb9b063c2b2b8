import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { failure, renameRefusal, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What the client answers to requests for rows and procedures. */
interface Reply {
  readonly data: unknown;
  readonly error: object | null;
}

/** Watching tells these three apart from all that may pass by itself. */
const names = {
  PERMISSION_DENIED: 'LIVE_FORBIDDEN',
  NOT_FOUND: 'LIVE_NOT_FOUND',
  CONFLICT: 'LIVE_SHARE_CONFLICT',
};

/** `ask` for everything about live streams. */
export const askLive = async <Data>(
  getClient: () => SupabaseClient | null,
  request: (client: SupabaseClient) => PromiseLike<Reply>,
  otherwise: ServiceFailure,
  read: (data: never) => Data | null | undefined,
): Promise<ServiceResult<Data>> =>
  renameRefusal(await ask(getClient, request as Parameters<typeof ask>[1], otherwise, read as never), names);

export const sessionIdMissing = failure('VALIDATION_ERROR', 'Session ID is required.');
