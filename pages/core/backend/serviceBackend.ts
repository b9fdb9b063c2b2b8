import type { SupabaseClient } from '@supabase/supabase-js';
import { failure } from '../values/serviceResult.ts';
import { type RequestDiscipline, requestDiscipline } from './requestDiscipline.ts';
import { getBackendAvailability, getSupabaseClient } from './supabaseClient.ts';

/** What services need of the hosted backend. Tests hand over the client of one person. */
export interface ServiceBackend {
  /** Null while the backend can't be used. */
  getClient(): SupabaseClient | null;
  readonly requests: RequestDiscipline;
}

export const serviceBackend: ServiceBackend = {
  getClient: getSupabaseClient,
  requests: requestDiscipline,
};

export const noBackend = () =>
  failure('DATA_SOURCE_NOT_CONFIGURED', getBackendAvailability().reason ?? 'Supabase client is unavailable.');

/** Who is signed in, as this page knows it: for rows and channels that have to name them. It asks nobody. */
export async function readOwnId({ auth }: SupabaseClient): Promise<string | undefined> {
  return (await auth.getSession()).data.session?.user.id;
}
