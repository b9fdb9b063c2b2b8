import type { SupabaseClient } from '@supabase/supabase-js';
import { type RequestDiscipline, requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { getBackendAvailability, getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { failure } from '#core/values/serviceResult.ts';

/** What the services of the communities are made of. */
export interface CommunityBackend {
  /** Null while the backend can't be used, and always with the demo data. */
  getClient(): SupabaseClient | null;
  readonly requests: RequestDiscipline;
  readonly isDemo: boolean;
}

export const communityBackend: CommunityBackend = {
  getClient: getSupabaseClient,
  requests: requestDiscipline,
  isDemo: isDemoDataSource,
};

export const noBackend = () =>
  failure('DATA_SOURCE_NOT_CONFIGURED', getBackendAvailability().reason ?? 'Supabase client is unavailable.');
