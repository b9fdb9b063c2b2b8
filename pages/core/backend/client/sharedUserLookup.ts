import type { SupabaseClient } from '@supabase/supabase-js';
import { requestDiscipline } from '../requestDiscipline.ts';

type Auth = SupabaseClient['auth'];

const key = 'auth-user';
const lifetime = 15_000;
/** So long the backend's word about a token serves whoever only asks whose it is: several do at every start. */
const moment = 1_000;
const confirmed = new WeakMap<Auth, { readonly token: string; readonly userId: string; readonly at: number }>();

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
    const userId = answer.data.user?.id;
    if (userId) confirmed.set(auth, { token, userId, at: Date.now() });
    else confirmed.delete(auth);
    return answer;
  };
}

export const forgetUserLookup = (): void => requestDiscipline.invalidatePrefix(key);

/** Whose token this is by the backend's word, which it may have given a moment ago. */
export async function findTokenOwner(auth: Auth, token: string): Promise<string | undefined> {
  const known = confirmed.get(auth);
  // The clock may have been set back since.
  if (known?.token === token && Math.abs(Date.now() - known.at) < moment) return known.userId;
  return (await auth.getUser(token)).data.user?.id;
}
