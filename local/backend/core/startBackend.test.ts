import { appendFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { exportsOf } from './loadModules.ts';
import { every, seed } from './module.ts';
import { id, table, text } from './schema.ts';
import { startBackend } from './startBackend.ts';
import { startSample } from './testing/sampleClients.ts';
import { ada, greeting, kitchen, notes } from './testing/sampleModule.ts';

const dir = mkdtempSync(join(tmpdir(), 'backend-'));
afterAll(() => rmSync(dir, { recursive: true }));

test('keeps data, files and sign-ins from one start to the next', async () => {
  const first = await startSample({ dir });
  const { db, address } = first.backend;
  const { id } = db(notes).insert({ room_id: kitchen, author_id: ada, body: 'kept' });
  db(notes).delete({ id: greeting });
  const path = `${ada}/cat.png`;
  await first.ada.storage.from('pictures').upload(path, new Blob(['cat'], { type: 'image/png' }));
  await first.backend.stop();
  appendFileSync(join(dir, 'data.jsonl'), '[["notes",{"id":"torn by a cra');

  const second = await startSample({ dir, port: Number(new URL(address).port) });
  expect((await first.ada.from('notes').select('id')).data).toEqual([{ id }]);
  expect(await (await first.ada.storage.from('pictures').download(path)).data?.text()).toBe('cat');
  await second.stop();
});

test('lets requests go wrong, and counts them', async () => {
  const { backend, ada, stop } = await startSample();
  const read = () => ada.from('rooms').select('name').retry(false);
  const good = { error: null, status: 200 };
  const { trouble } = backend;

  const ends = [trouble.refuse('GET /rest/v1/rooms', 418, { code: 'TEAPOT' })];
  expect(await read()).toMatchObject({ error: { code: 'TEAPOT' }, status: 418 });
  ends[0]?.();
  const reconnect = trouble.drop('rooms');
  expect(await read()).toMatchObject({ status: 0 });
  reconnect();
  expect(await read()).toMatchObject(good);
  expect(backend.countRequests('/rooms')).toBe(3);

  const comeBack = await trouble.outage();
  expect(await read()).toMatchObject({ status: 0 });
  await comeBack();
  expect(await read()).toMatchObject(good);
  await stop();
});

test('runs timed jobs until it stops, and does not start with data that contradicts itself', async () => {
  const ticks = table({ id, name: text });
  const job = vi.fn(({ db }) => void db(ticks).insert({ name: 'tick' }));
  const backend = await startBackend({ modules: exportsOf({ ticks, job: every(5, job) }) });
  await vi.waitFor(() => expect(backend.db(ticks).size).toBeGreaterThan(1));
  await backend.stop();
  const runs = job.mock.calls.length;

  const lost = seed(({ db }) => void db(notes).insert({ room_id: kitchen, author_id: ada, body: 'x' }));
  const sample = await import('./testing/sampleModule.ts');
  await expect(startBackend({ modules: exportsOf({ ...sample, sampleData: lost }) })).rejects.toThrow('foreign key');
  expect(job).toHaveBeenCalledTimes(runs);
});
