import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '../logging/loggingService.ts';
import type { ServiceFailure, ServiceResult } from '../values/serviceResult.ts';
import { readRefusal } from './asking/readRefusal.ts';
import { noBackend } from './serviceBackend.ts';

/** What the client answers to every request: for rows, procedures, serverless functions and files. */
type Reply =
  | { readonly data: unknown; readonly error: null }
  | { readonly data: unknown; readonly error: object; readonly status?: number };
type Granted<Answer> = Answer extends { data: infer Data; error: null } ? Data : never;

/**
 * Asks the backend something for the person who is signed in; the backend knows who that is.
 *
 * A refusal has the backend's own code, or a general one: `NETWORK`, `AUTH_REQUIRED`, `PERMISSION_DENIED`, `NOT_FOUND`,
 * `CONFLICT`, `RATE_LIMITED`; `NOT_OFFERED` if this backend doesn't know what was asked. What nobody foresaw becomes
 * `otherwise`. `read` takes what is wanted from the answer; nothing means that it isn't there, which counts as unforeseen.
 */
export function ask<Answer>(
  getClient: () => SupabaseClient | null,
  request: (client: SupabaseClient) => PromiseLike<Answer & Reply>,
  otherwise: ServiceFailure,
): Promise<ServiceResult<Granted<Answer>>>;
export function ask<Answer, Data>(
  getClient: () => SupabaseClient | null,
  request: (client: SupabaseClient) => PromiseLike<Answer & Reply>,
  otherwise: ServiceFailure,
  read: (data: Granted<Answer>) => Data | null | undefined,
): Promise<ServiceResult<Data>>;
export async function ask(
  getClient: () => SupabaseClient | null,
  request: (client: SupabaseClient) => PromiseLike<Reply>,
  otherwise: ServiceFailure,
  read?: (data: never) => unknown,
): Promise<ServiceResult> {
  const client = getClient();
  if (!client) return noBackend();
  const answer = await send(client, request);
  if (!answer.error) {
    if (!read) return { ok: true, data: answer.data };
    const data = readSafely(read, answer.data);
    if (data !== undefined && data !== null) return { ok: true, data };
  }
  const refusal = answer.error && (await readRefusal(answer.error, answer.status));
  if (refusal) return { ok: false, error: { ...otherwise.error, ...refusal } };
  const { code, message = 'The backend refused a request.' } = otherwise.error;
  loggingService.logWarn(String(message), { code, reason: answer.error ?? 'unreadable answer' }, 'backend');
  return otherwise;
}

/**
 * Some read the session before they ask. The client raises when that takes too long, as on a busy computer while the
 * application starts. Nobody was asked then, as without a connection.
 */
async function send(client: SupabaseClient, request: (client: SupabaseClient) => PromiseLike<Reply>): Promise<Reply> {
  try {
    return await request(client);
  } catch (error) {
    if (error instanceof Error && 'isAcquireTimeout' in error) return { data: null, error, status: 0 };
    throw error;
  }
}

/** An empty or foreign answer counts as one that can't be read, whatever the reader had relied on. */
function readSafely(read: (data: never) => unknown, data: unknown): unknown {
  try {
    return read(data as never);
  } catch (error) {
    loggingService.logWarn('An answer of the backend could not be read.', { error }, 'backend');
    return undefined;
  }
}
