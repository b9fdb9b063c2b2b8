import type { SupabaseClient } from '@supabase/supabase-js';
import { requestDiscipline } from '../requestDiscipline.ts';

const key = 'auth-user';
const lifetime = 15_000;

/** Changes the client: whoever asks who is signed in shares the answer for a while. */
export function shareUserLookup({ auth }: SupabaseClient): void {
  const lookUp = auth.getUser.bind(auth);
  auth.getUser = token =>
    token
      ? lookUp(token)
      : requestDiscipline.share(key, lifetime, () => lookUp(), {
          cacheIf: ({ data, error }) => !error && Boolean(data.user?.id),
        });
}

export const forgetUserLookup = (): void => requestDiscipline.invalidatePrefix(key);
