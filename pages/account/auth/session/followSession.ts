import type { AuthChangeEvent, Session, SupabaseClient } from '@supabase/supabase-js';
import type { AuthEvent, AuthListener } from '../authService.ts';
import type { SignInQueue } from './signInQueue.ts';
import { toAuthSession } from './toAuthSession.ts';

/** Tells of changes of the visible session. A sign-in that doesn't pass its checks is never told of. */
export function followSession({ auth }: SupabaseClient, { settled }: SignInQueue, listener: AuthListener): () => void {
  const untold = new Set<object>();
  let isShown = false;

  function tell(event: AuthChangeEvent, session: Session | null): void {
    // Whoever comes by a recovery link only chooses a new password.
    const visible = event === 'PASSWORD_RECOVERY' ? null : toAuthSession(session);
    const shownEvent = translate(event, visible !== null, isShown);
    isShown = visible !== null;
    if (shownEvent) listener(shownEvent, visible);
  }

  const { data } = auth.onAuthStateChange((event, session) => {
    if (event === 'SIGNED_OUT') untold.clear();
    const change = {};
    untold.add(change);
    // The client waits for its listeners while it holds the lock that their own calls need: hence another task.
    void settled().then(() => setTimeout(() => untold.delete(change) && tell(event, session)));
  });
  return () => {
    data.subscription.unsubscribe();
    untold.clear();
  };
}

function translate(event: AuthChangeEvent, isVisible: boolean, wasVisible: boolean): AuthEvent | null {
  if (event === 'INITIAL_SESSION' || event === 'SIGNED_OUT') return event;
  if (!isVisible) return wasVisible ? 'SIGNED_OUT' : null;
  return event === 'TOKEN_REFRESHED' || event === 'USER_UPDATED' ? event : 'SIGNED_IN';
}
