import { bridge } from '../bridge/bridge.ts';
import type { AuthSession } from './authSession.ts';
import { lendSession } from './client/lendSession.ts';
import { getSupabaseClient } from './supabaseClient.ts';

/** Lets companion windows read with the main window's session, until the answer is called. */
export function lendSessionToCompanions({ authSessionKey }: Pick<AuthSession, 'authSessionKey'>): () => void {
  const companion = bridge()?.companion;
  const takeBack = companion && lendSession(companion, getSupabaseClient(), authSessionKey);
  return () => takeBack?.();
}
