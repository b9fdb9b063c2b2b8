import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll } from 'vitest';
import { loadModules } from '../backend/core/loadModules.ts';
import type { ModuleExport } from '../backend/core/moduleExports.ts';
import { startBackend } from '../backend/core/startBackend.ts';
import { type PersonName, password } from '../backend/world/people.ts';
import { type smallPeople, smallWorld } from '../backend/world/smallWorld.ts';
import { startMediaServer } from '../sfu/startMediaServer.ts';
import { servePages } from '../shell/servePages.ts';
import { enterChannel } from './conversation.ts';
import { describeWindows } from './describeWindows.ts';
import { openPerson, type Person } from './openPerson.ts';
import { signIn } from './signIn.ts';

interface Plan<Name> {
  people: Name[];
  /** Where they live: the small world, or the town of `npm start` for what needs weeks of conversation. */
  world?: ModuleExport;
  /** What the backend begins with besides that world. */
  seeds?: readonly ModuleExport[];
  signedIn?: boolean;
  /** The channel of the small world in which everybody begins. */
  channel?: string;
  /** Variables that each launch of the application gets, besides those of this process. */
  environment?: NodeJS.ProcessEnv;
  /** Films begin by themselves. Otherwise people want less motion, as each click waits until menus and dialogs stand. */
  motion?: boolean;
  /** Everybody begins with the setup of a computer that knows nothing of the application. */
  newComputers?: boolean;
  /** Those who have neither an account nor a computer that knows the application. */
  newcomers?: readonly Name[];
  /** False for a journey about something that was never agreed with the hosted backend. */
  agreed?: boolean;
  /** How many seconds a credential for a voice room is good. */
  tokenLifetime?: number;
}

/**
 * Starts the application for each of the named people, on a backend of their own with their world, which offers
 * only what was agreed with the hosted one. Call it at the top of a test file: the tests of the file share what it
 * starts. The message of a failed test says what the windows showed.
 */
export async function journey<Name extends keyof typeof smallPeople | PersonName>({
  people: names,
  world = smallWorld,
  seeds = [],
  signedIn = true,
  channel,
  environment,
  motion = false,
  newComputers,
  newcomers = [],
  agreed = true,
  tokenLifetime,
}: Plan<Name>) {
  const data = mkdtempSync(join(tmpdir(), 'journey-'));
  const modules = [...(await loadModules('local/backend/modules')), world, ...seeds];
  const dir = join(data, 'backend');
  const mediaServer = await startMediaServer({ tokenLifetime });
  let backend = await startBackend({ modules, agreed, dir, mediaServer });
  const pages = await servePages({ backend: backend.address, mediaServer: mediaServer.url });
  const variables = { SHELL_STILL: motion ? '' : '1', ...environment };
  const people = await Promise.all(
    names.map(async name => {
      const isNew = newcomers.includes(name);
      const person = await openPerson(name, pages.address, join(data, name), variables, newComputers || isNew);
      if (isNew) return person;
      if (signedIn) await signIn(person.page, backend, { email: `${name}@corvela.test`, password });
      if (channel) await enterChannel(person, channel);
      return person;
    }),
  );

  describeWindows(people);

  afterAll(async () => {
    await Promise.all(people.map(person => person.close()));
    await pages.stop();
    await backend.stop();
    await mediaServer.stop();
    rmSync(data, { recursive: true, force: true });
  });

  return {
    ...(Object.fromEntries(people.map(person => [person.name, person])) as Record<Name, Person>),
    /** It's another one after a restart. */
    get backend() {
      return backend;
    },
    mediaServer,
    /** Ends the backend. The answer starts it again, at the same address and with what it has written down. */
    async stopBackend() {
      await backend.stop();
      return async () => {
        const port = Number(new URL(backend.address).port);
        backend = await startBackend({ modules, agreed, dir, mediaServer, port });
      };
    },
  };
}
