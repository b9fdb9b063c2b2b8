import type { SupabaseClient } from '@supabase/supabase-js';
import { requestDiscipline } from '../requestDiscipline.ts';
import { noteTokenOwner } from '../tokenOwner.ts';

const key = 'auth-user';
const lifetime = 15_000;

/** Changes the client: whoever asks who is signed in shares the answer for a while. */
export function shareUserLookup({ auth }: SupabaseClient): void {
  const lookUp = auth.getUser.bind(auth);
  auth.getUser = async token => {
    if (!token) {
      return requestDiscipline.share(key, lifetime, () => lookUp(), {
        cacheIf: ({ data, error }) => !error && Boolean(data.user?.id),
      });
    }
    const answer = await lookUp(token);
    noteTokenOwner(auth, token, answer);
    return answer;
  };
}

export const forgetUserLookup = (): void => requestDiscipline.invalidatePrefix(key);
