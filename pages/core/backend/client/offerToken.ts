import type { SupabaseClient } from '@supabase/supabase-js';

/**
 * Hands the token of whoever is signed in to the script of a verification run, whose backend is one on this machine. The
 * host keeps the session, so that no other script finds it in the page.
 */
export function offerToken({ auth }: SupabaseClient): void {
  const zuvanReleaseE2eToken = async () => (await auth.getSession()).data.session?.access_token ?? null;
  Object.assign(globalThis, { zuvanReleaseE2eToken });
}
