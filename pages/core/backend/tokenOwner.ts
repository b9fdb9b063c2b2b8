import type { SupabaseClient, UserResponse } from '@supabase/supabase-js';

type Auth = SupabaseClient['auth'];

/** So long the backend's word about a token serves whoever only asks whose it is: several do at every start. */
const moment = 1_000;
const confirmed = new WeakMap<Auth, { readonly token: string; readonly userId: string; readonly at: number }>();

/** For whoever has asked the backend about a token. */
export function noteTokenOwner(auth: Auth, token: string, { data }: UserResponse): void {
  if (data.user?.id) confirmed.set(auth, { token, userId: data.user.id, at: Date.now() });
  else confirmed.delete(auth);
}

/** Whose token this is by the backend's word, which it may have given a moment ago. */
export async function findTokenOwner(auth: Auth, token: string): Promise<string | undefined> {
  const known = confirmed.get(auth);
  // The clock may have been set back since.
  if (known?.token === token && Math.abs(Date.now() - known.at) < moment) return known.userId;
  return (await auth.getUser(token)).data.user?.id;
}
