import { createTimeoutFetch } from '#core/backend/timeoutFetch.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { SocialProvider } from '../socialProviders.ts';

interface GatewayCall {
  action: 'start-link' | 'exchange' | 'unlink';
  /** Goes into the address. */
  query?: Record<string, string>;
  /** Of whoever is signed in; the call is a POST then. */
  token?: string;
  body?: object;
}

const send = createTimeoutFetch();

/** Asks the function that signs people in through this provider. Raises when it isn't reached. */
export async function callProviderFunction(
  { url, anonKey }: { url: string; anonKey: string },
  provider: SocialProvider,
  { action, query, token, body }: GatewayCall,
): Promise<{ status: number; reply: Record<string, unknown> }> {
  const address = `${url}/functions/v1/${provider}-auth?${new URLSearchParams({ action, ...query })}`;
  const response = await send(address, {
    // An answer may carry a session.
    cache: 'no-store',
    headers: {
      apikey: anonKey,
      ...(token && { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }),
    },
    ...(token && { method: 'POST' }),
    ...(body && { body: JSON.stringify(body) }),
  });
  const reply: unknown = await response.json().catch(() => null);
  return { status: response.status, reply: isRecord(reply) ? reply : {} };
}
