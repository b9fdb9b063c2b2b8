import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import type { ModuleExport } from '../core/moduleExports.ts';
import { startSmallWorld } from './startSmallWorld.ts';

type SmallWorld = Awaited<ReturnType<typeof startSmallWorld>>;

interface Choice {
  /** Who asks the backend wherever the application uses its own client. */
  signedIn?: 'ada' | 'ben' | 'cem' | 'dora';
  /** Every test gets a world of its own instead of sharing one with the rest of its file. */
  each?: boolean;
  /** What it begins with besides. */
  seeds?: readonly ModuleExport[];
  /** Without whatever goes beyond what the hosted backend has agreed to. */
  agreed?: boolean;
}

/** The small world for the tests of a file, which starts before them and ends after them. */
export function openSmallWorld({ signedIn, each = false, seeds = [], agreed = false }: Choice = {}): SmallWorld {
  let world: SmallWorld | undefined;
  async function open() {
    world = await startSmallWorld({ seeds, agreed });
    if (signedIn) setBackendClientOverride(world[signedIn]);
  }
  async function close() {
    if (signedIn) setBackendClientOverride(undefined);
    await world?.stop();
  }
  (each ? beforeEach : beforeAll)(open);
  (each ? afterEach : afterAll)(close);
  return new Proxy({} as SmallWorld, {
    get(_, name) {
      if (!world) throw new Error('The small world is there only in tests and hooks.');
      return Reflect.get(world, name);
    },
  });
}
