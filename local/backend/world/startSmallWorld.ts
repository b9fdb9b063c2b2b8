import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import type { MediaServer } from '../../sfu/startMediaServer.ts';
import { loadModules } from '../core/loadModules.ts';
import type { ModuleExport } from '../core/moduleExports.ts';
import { startBackend } from '../core/startBackend.ts';
import { smallPeople, smallWorld } from './smallWorld.ts';

const modules = await loadModules(`${import.meta.dirname}/../modules`);

interface Additions {
  /** What it begins with besides. */
  readonly seeds?: readonly ModuleExport[];
  readonly mediaServer?: MediaServer;
  /** Any free one unless given. */
  readonly port?: number;
  /** Without whatever goes beyond what the hosted backend has agreed to. */
  readonly agreed?: boolean;
}

/** The small world's backend with everybody at it, each through a real client; `nobody` isn't signed in. */
export async function startSmallWorld({ seeds = [], ...rest }: Additions = {}) {
  const backend = await startBackend({ modules: [...modules, smallWorld, ...seeds], ...rest });
  // What a client still repeats after the end must not reach whatever another test puts in place of `fetch`.
  const { fetch } = globalThis;
  const connect = async (sign?: { email: string; password: string }) => {
    const storageKey = sign?.email ?? 'nobody';
    const client = createClient(backend.address, backend.publicKey, {
      auth: { storageKey, autoRefreshToken: false },
      global: { fetch },
    });
    if (sign) await client.auth.signInWithPassword(sign).then(({ error }) => error && Promise.reject(error));
    return client;
  };
  const { ada, ben, cem, dora } = smallPeople;
  const [nobody, ...people] = await Promise.all([connect(), connect(ada), connect(ben), connect(cem), connect(dora)]);
  const clients = { nobody, ada: people[0]!, ben: people[1]!, cem: people[2]!, dora: people[3]! };
  return {
    ...clients,
    address: backend.address,
    publicKey: backend.publicKey,
    db: backend.db,
    trouble: backend.trouble,
    countRequests: backend.countRequests,
    joinedTopics: backend.joinedTopics,
    async stop() {
      await Promise.all(Object.values(clients).map(client => client.removeAllChannels()));
      await backend.stop();
    },
  };
}

/** What a procedure answered, or the message it refused with. */
export async function call(client: SupabaseClient, procedure: string, args: Record<string, unknown>): Promise<unknown> {
  const { data, error } = await client.rpc(procedure, args);
  return error ? error.message : data;
}
