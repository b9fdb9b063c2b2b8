import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { exportsOf } from '../moduleExports.ts';
import { type Backend, startBackend } from '../startBackend.ts';
import * as sample from './sampleModule.ts';

export interface SampleBackend {
  backend: Backend;
  /** Somebody who isn't signed in. */
  visitor: SupabaseClient;
  ada: SupabaseClient;
  ben: SupabaseClient;
  connect(): SupabaseClient;
  stop(): Promise<void>;
}

export const password = 'correct horse';

/** The sample's backend with three people at it, each through a client of their own. */
export async function startSample(
  options: { dir?: string; port?: number; agreed?: boolean } = {},
): Promise<SampleBackend> {
  const backend = await startBackend({ modules: exportsOf(sample), ...options });
  const clients: SupabaseClient[] = [];
  const connect = () => {
    const storageKey = `client ${clients.length}`;
    const auth = { storageKey, autoRefreshToken: false, flowType: 'pkce', detectSessionInUrl: false } as const;
    const realtime = { reconnectAfterMs: () => 10 };
    const client = createClient(backend.address, backend.publicKey, { auth, realtime });
    clients.push(client);
    return client;
  };
  const [visitor, ada, ben] = [connect(), connect(), connect()];
  for (const [client, name] of [
    [ada, 'ada'],
    [ben, 'ben'],
  ] as const) {
    const { error } = await client.auth.signInWithPassword({ email: `${name}@example.test`, password });
    if (error) throw error;
  }
  return {
    backend,
    visitor,
    ada,
    ben,
    connect,
    async stop() {
      await Promise.all(clients.map(client => client.removeAllChannels()));
      await backend.stop();
    },
  };
}
