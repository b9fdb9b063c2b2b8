import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach } from 'vitest';
import { startRoomServer } from '../backend/roomServer.ts';
import { servePages } from '../shell/servePages.ts';
import { openPerson, type Person } from './openPerson.ts';

/**
 * Starts the application for each of the named people, on a backend of their own. Call it at the top of a test file:
 * all tests of the file share what it starts. The message of a failed test names pictures of the windows.
 */
export async function journey<Name extends string>(options: { people: Name[] }) {
  const data = mkdtempSync(join(tmpdir(), 'journey-'));
  const backend = await startRoomServer();
  const pages = await servePages({ backend: backend.address });
  const people = await Promise.all(options.people.map(name => openPerson(name, pages.address, join(data, name))));

  afterEach(async ({ task }) => {
    if (task.result?.state !== 'fail') return;
    const taken = people.map(async ({ name, page }) => {
      const path = `dist/pictures/${task.name.replaceAll(/\W+/g, '-')}-${name}.png`;
      await page.screenshot({ path });
      return path;
    });
    for (const error of task.result.errors ?? [])
      error.message += `\nPictures: ${(await Promise.all(taken)).join(', ')}`;
  });

  afterAll(async () => {
    await Promise.all(people.map(person => person.close()));
    await pages.stop();
    await backend.stop();
    rmSync(data, { recursive: true, force: true });
  });

  return { ...(Object.fromEntries(people.map(person => [person.name, person])) as Record<Name, Person>), backend };
}
