import type { SupabaseClient } from '@supabase/supabase-js';
import { createRequestDiscipline } from './requestDiscipline.ts';
import type { ServiceBackend } from './serviceBackend.ts';

/** For tests: the backend as one person's page reaches it. */
export const sampleBackend = (client: SupabaseClient): ServiceBackend => ({
  getClient: () => client,
  requests: createRequestDiscipline(),
});
