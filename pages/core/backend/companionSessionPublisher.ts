import { useEffect } from 'react';
import { bridge } from '../bridge/bridge.ts';
import type { AuthSession } from './authSession.ts';
import { lendSession } from './client/lendSession.ts';
import { getSupabaseClient } from './supabaseClient.ts';

/** Lends the main window's session to companion windows while its component lives. */
export function useCompanionSessionPublisher(session: AuthSession | null): void {
  const key = session?.authSessionKey ?? null;
  useEffect(() => {
    const companion = bridge()?.companion;
    return companion && lendSession(companion, getSupabaseClient(), key);
  }, [key]);
}
