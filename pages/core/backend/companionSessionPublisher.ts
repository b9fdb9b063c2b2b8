import type { Session } from '@supabase/supabase-js';
import { useEffect } from 'react';
import type { CompanionSession } from '#contract/bridge.ts';
import { bridge } from '../bridge/bridge.ts';
import { loggingService } from '../logging/loggingService.ts';
import type { AuthSession } from './authSession.ts';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from './sessionBinding.ts';
import { getSupabaseClient } from './supabaseClient.ts';

/** Lends the main window's session to companion windows while its component lives. */
export function useCompanionSessionPublisher(session: AuthSession | null): void {
  const key = session?.authSessionKey ?? null;
  useEffect(() => publishSession(key), [key]);
}

/** Answers the function that takes the session back. */
function publishSession(key: AuthSessionBindingKey | null): (() => void) | undefined {
  const companion = bridge()?.companion;
  if (!companion) return undefined;
  const publish = (session: CompanionSession | null) => companion.publishSession(session).catch(reportFailure);
  if (!key) {
    void publish(null);
    return undefined;
  }
  const client = getSupabaseClient();
  if (!client) return undefined;
  const { auth } = client;
  let attempts = 0;
  let scheduled: ReturnType<typeof setTimeout> | undefined;

  const publishCurrent = async () => {
    attempts += 1;
    const attempt = attempts;
    const { data, error } = await auth.getSession();
    if (attempt === attempts && !error) await publish(toCompanionSession(data.session, key));
  };
  /** A read under way must not publish what has ended. */
  const withdraw = () => {
    attempts += 1;
    clearTimeout(scheduled);
    void publish(null);
  };

  const { data } = auth.onAuthStateChange(event => {
    if (event === 'SIGNED_OUT') return withdraw();
    // Changes come in bursts, and the client can't be asked while it tells of one.
    clearTimeout(scheduled);
    scheduled = setTimeout(() => publishCurrent().catch(reportFailure));
  });
  auth.startAutoRefresh().catch(reportFailure);
  publishCurrent().catch(reportFailure);
  return () => {
    data.subscription.unsubscribe();
    auth.stopAutoRefresh().catch(reportFailure);
    withdraw();
  };
}

function toCompanionSession(session: Session | null, key: AuthSessionBindingKey): CompanionSession | null {
  if (!session?.expires_at || getAuthSessionBindingKey(session) !== key) return null;
  return { accessToken: session.access_token, userId: session.user.id, expiresAt: session.expires_at };
}

const reportFailure = (error: unknown) =>
  void loggingService.logWarn('The session could not be lent to companion windows.', { error }, 'auth');
