import { AuthSessionMissingError, type Session, type SupabaseClient } from '@supabase/supabase-js';
import type { CompanionSession, DesktopBridge } from '#contract/bridge.ts';
import { loggingService } from '../../logging/loggingService.ts';
import { getAuthSessionBindingKey } from '../sessionBinding.ts';
import { removeChannels } from './removeChannels.ts';

type AuthListener = (...change: Parameters<Parameters<SupabaseClient['auth']['onAuthStateChange']>[0]>) => unknown;

/** Changes the client of a companion window: it follows the session that the main window lends and keeps none itself. */
export function installCompanionSessionReader(
  client: SupabaseClient,
  companion: Pick<DesktopBridge['companion'], 'readSession' | 'onSessionChanged'>,
): void {
  const { auth } = client;
  const lookUp = auth.getUser.bind(auth);
  const listeners = new Map<string, AuthListener>();
  let changes = 0;
  let processed = 0;
  let seenToken: string | null = null;
  let seenKey: string | null = null;

  const readSession = async () => toClientSession(await companion.readSession().catch(() => null));

  async function tell(listener: AuthListener, ...change: Parameters<AuthListener>): Promise<void> {
    try {
      await listener(...change);
    } catch (error) {
      reportFailure(error);
    }
  }

  async function followMainWindow(): Promise<void> {
    changes += 1;
    const change = changes;
    const session = await readSession();
    const token = session?.access_token ?? null;
    if (change !== changes || token === seenToken) return;
    processed += 1;
    const key = session && getAuthSessionBindingKey(session);
    const isNewSignIn = seenToken === null || key !== seenKey;
    if (seenKey !== null && key !== seenKey) removeChannels(client).catch(reportFailure);
    seenToken = token;
    seenKey = key;
    client.realtime.setAuth(token).catch(reportFailure);
    const event = session ? (isNewSignIn ? 'SIGNED_IN' : 'TOKEN_REFRESHED') : 'SIGNED_OUT';
    for (const listener of listeners.values()) void tell(listener, event, session);
  }

  auth.getSession = async () => {
    const session = await readSession();
    return session ? { data: { session }, error: null } : { data: { session: null }, error: null };
  };
  auth.getUser = async () => {
    const session = await readSession();
    return session ? lookUp(session.access_token) : { data: { user: null }, error: new AuthSessionMissingError() };
  };
  auth.onAuthStateChange = (listener: AuthListener) => {
    const id = crypto.randomUUID();
    const processedBefore = processed;
    listeners.set(id, listener);
    void readSession().then(session => {
      if (listeners.has(id) && processed === processedBefore) void tell(listener, 'INITIAL_SESSION', session);
    });
    const unsubscribe = () => void listeners.delete(id);
    return { data: { subscription: { id, callback: listener as () => void, unsubscribe } } };
  };

  companion.onSessionChanged(() => void followMainWindow());
  void followMainWindow();
}

function toClientSession(lent: CompanionSession | null): Session | null {
  const secondsLeft = lent ? lent.expiresAt - Date.now() / 1000 : 0;
  if (!lent || secondsLeft <= 0) return null;
  return {
    access_token: lent.accessToken,
    refresh_token: '',
    token_type: 'bearer',
    expires_at: lent.expiresAt,
    expires_in: Math.floor(secondsLeft),
    user: { id: lent.userId, aud: 'authenticated', app_metadata: {}, user_metadata: {}, created_at: '' },
  };
}

const reportFailure = (error: unknown) =>
  void loggingService.logWarn('Following the main window failed.', { error }, 'auth');
