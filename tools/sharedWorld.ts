import { once } from 'node:events';
import { mkdirSync, rmSync } from 'node:fs';
import { connect, createServer, type Socket } from 'node:net';
import { join, resolve } from 'node:path';

/** The servers that the windows on one data folder share. */
export interface World {
  pages: string;
  backend: string;
}

export interface SharedWorld extends World {
  /** Ends when the process that runs the servers does, unless that's this one. */
  ended: Promise<unknown>;
  lastGuestLeft(): Promise<void>;
}

/** A relative path, as that of a socket may have about 100 characters only. */
const doorOf = (folder: string) =>
  process.platform === 'win32' ? join('//./pipe', resolve(folder)) : join(folder, 'door');

/**
 * Joins the world that another process runs on this folder, or else starts it and lets others join. `start` learns who is
 * there at any moment.
 */
export async function enterWorld(
  folder: string,
  person: string,
  start: (people: () => string[]) => Promise<World>,
): Promise<SharedWorld> {
  const door = connect(doorOf(folder)).setEncoding('utf8');
  door.write(person);
  const ended = new Promise(done => door.once('close', done));
  door.on('error', () => {}); // Nobody is there; the door closes as well.
  const running = await Promise.race([ended, new Promise(done => door.once('data', done))]);
  if (typeof running === 'string') return { ...JSON.parse(running), ended, lastGuestLeft: async () => {} };
  const guests = new Map<Socket, string>();
  const world = start(() => [person, ...guests.values()]);
  await admitGuests(folder, world, guests);
  return {
    ...(await world),
    ended: new Promise(() => {}),
    async lastGuestLeft() {
      while (guests.size) await Promise.race([...guests.keys()].map(guest => once(guest, 'close')));
    },
  };
}

/** Whoever comes early waits until the world is ready. */
async function admitGuests(folder: string, world: Promise<World>, guests: Map<Socket, string>): Promise<void> {
  const door = createServer(async guest => {
    guest.once('data', person => guests.set(guest, String(person)));
    guest.once('close', () => guests.delete(guest));
    guest.on('error', () => guest.destroy());
    guest.write(JSON.stringify(await world));
  });
  mkdirSync(folder, { recursive: true });
  if (process.platform !== 'win32') rmSync(doorOf(folder), { force: true });
  await once(door.listen(doorOf(folder)), 'listening');
}
