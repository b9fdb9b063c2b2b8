import type { SupabaseClient } from '@supabase/supabase-js';
import { dataSourceService } from '../config/dataSourceService.ts';
import { readAccessToken } from './readAccessToken.ts';

export interface BackendAddress {
  readonly url: string;
  readonly anonKey: string;
}

/**
 * Asks a serverless function for something that isn't text, such as a film: the client itself would spoil it. Answers
 * null while nobody is signed in, and raises what the network raises.
 */
export async function fetchFunction(
  client: SupabaseClient,
  nameWithQuery: string,
  signal: AbortSignal,
  { url, anonKey }: BackendAddress = dataSourceService.getSupabaseConfig(),
  headers: Readonly<Record<string, string>> = {},
): Promise<Response | null> {
  const token = await readAccessToken(client);
  if (!token) return null;
  return fetch(`${url}/functions/v1/${nameWithQuery}`, {
    headers: { ...headers, Authorization: `Bearer ${token}`, apikey: anonKey },
    credentials: 'omit',
    redirect: 'error',
    cache: 'no-store',
    signal,
  });
}
