import type { Session, SupabaseClient } from '@supabase/supabase-js';
import type { CompanionSession, DesktopBridge } from '#contract/bridge.ts';
import { loggingService } from '../../logging/loggingService.ts';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from '../sessionBinding.ts';

/** Publishes the session with this key and each of its new tokens. Answers the function that takes it back. */
export function lendSession(
  companion: Pick<DesktopBridge['companion'], 'publishSession'>,
  client: SupabaseClient | null,
  key: AuthSessionBindingKey | null,
): (() => void) | undefined {
  const publish = (session: CompanionSession | null) => companion.publishSession(session).catch(reportFailure);
  if (!key) {
    void publish(null);
    return undefined;
  }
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
