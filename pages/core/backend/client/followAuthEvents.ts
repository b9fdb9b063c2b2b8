import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '../../logging/loggingService.ts';
import { requestDiscipline } from '../requestDiscipline.ts';
import { serverClock } from '../serverClock.ts';
import type { TabStorage } from '../tabSessionStorage.ts';
import { pruneWebCaches } from './pruneWebCaches.ts';
import { removeChannels } from './removeChannels.ts';
import { forgetUserLookup } from './sharedUserLookup.ts';

const pendingSignInKeys = ['zuvan.web.pendingAuthReturnPath', 'zuvan.auth.social-callback.v1'];

/** Keeps what the page holds, and its realtime connection, to the account that is signed in. */
export function followAuthEvents(client: SupabaseClient, webTab: TabStorage | null): void {
  client.auth.onAuthStateChange((event, session) => {
    if (['SIGNED_IN', 'SIGNED_OUT', 'USER_UPDATED', 'INITIAL_SESSION'].includes(event)) {
      forgetUserLookup();
      requestDiscipline.setSubject(session?.user.id ?? null);
    }
    if (session?.access_token && event !== 'SIGNED_OUT') {
      serverClock.compare(session);
      client.realtime.setAuth(session.access_token).catch(reportFailure);
    }
    if (event !== 'SIGNED_OUT') return;
    removeChannels(client).catch(reportFailure);
    if (!webTab) return;
    for (const key of pendingSignInKeys) webTab.removeItem(key);
    pruneWebCaches().catch(reportFailure);
  });
}

const reportFailure = (error: unknown) =>
  void loggingService.logWarn('Following a change of the session failed.', { error }, 'auth');
