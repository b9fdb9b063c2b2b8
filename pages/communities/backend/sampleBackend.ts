import type { SupabaseClient } from '@supabase/supabase-js';
import { createRequestDiscipline } from '#core/backend/requestDiscipline.ts';
import type { CommunityBackend } from './communityBackend.ts';

/** For tests: the backend as one person's page reaches it. */
export const sampleBackend = (client: SupabaseClient | null): CommunityBackend => ({
  getClient: () => client,
  requests: createRequestDiscipline(),
  isDemo: false,
});
