import { compatibilityHeaders } from '../../config/apiCompatibility.ts';
import { appConfiguration } from '../../config/appConfiguration.ts';

const largestReply = 65_536;

/** Answers what the backend sent, or raises. */
export async function requestRemoteConfig(url: string, timeoutMs: number): Promise<unknown> {
  const { anonKey } = appConfiguration.supabase;
  const reply = await fetch(url, {
    headers: {
      accept: 'application/json',
      ...compatibilityHeaders(),
      ...(anonKey && { apikey: anonKey, authorization: `Bearer ${anonKey}` }),
    },
    cache: 'no-store',
    signal: AbortSignal.timeout(timeoutMs),
  });
  if (!reply.ok) throw new Error(`Remote config request failed with ${reply.status}`);
  return readRemoteConfigBody(reply);
}

async function readRemoteConfigBody(reply: Response): Promise<unknown> {
  const type = reply.headers.get('content-type');
  if (Number(reply.headers.get('content-length')) > largestReply) refuseSize();
  if (type && !type.toLowerCase().includes('application/json')) throw new Error('Remote config response is not JSON');
  const body = await reply.text();
  if (new TextEncoder().encode(body).length > largestReply) refuseSize();
  return JSON.parse(body);
}

function refuseSize(): never {
  throw new Error('Remote config response exceeds the safe size limit');
}
