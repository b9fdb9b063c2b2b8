import { once } from 'node:events';
import { appendFileSync, mkdtempSync, rmSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { every, seed } from './module.ts';
import { exportsOf } from './moduleExports.ts';
import { id, table, text } from './schema.ts';
import { startBackend } from './startBackend.ts';
import { startSample } from './testing/sampleClients.ts';
import { ada, greeting, kitchen, notes } from './testing/sampleModule.ts';

const dir = mkdtempSync(join(tmpdir(), 'backend-'));
afterAll(() => rmSync(dir, { recursive: true }));

test('keeps data, files and sign-ins from one start to the next', async () => {
  const first = await startSample({ dir });
  const { db, address } = first.backend;
  const picture = '/storage/v1/object/public/pictures/cat.png';
  const { id } = db(notes).insert({ room_id: kitchen, author_id: ada, body: address + picture });
  db(notes).delete({ id: greeting });
  const path = `${ada}/cat.png`;
  await first.ada.storage.from('pictures').upload(path, new Blob(['cat'], { type: 'image/png' }));
  await first.backend.stop();
  appendFileSync(join(dir, 'data.jsonl'), '[["notes",{"id":"torn by a cra');

  const second = await startSample({ dir, port: Number(new URL(address).port) });
  expect((await first.ada.from('notes').select('id')).data).toEqual([{ id }]);
  expect(await (await first.ada.storage.from('pictures').download(path)).data?.text()).toBe('cat');
  await second.stop();

  const elsewhere = await startSample({ dir });
  expect(elsewhere.backend.db(notes).get(id)?.body).toBe(elsewhere.backend.address + picture);
  await elsewhere.stop();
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

test('outlives clients that break off or talk nonsense', async () => {
  const { backend, ada, stop } = await startSample();
  const address = new URL(backend.address);
  const rude = connect(Number(address.port), address.hostname).resume();
  rude.end('POST /rest/v1/notes HTTP/1.1\r\nhost: x\r\ncontent-length: 100\r\n\r\n{"half');
  await once(rude, 'close');
  expect((await fetch(`${backend.address}/rest/v1/%E0%A4%A`)).status).toBe(400);

  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const socket = new WebSocket(`ws://${address.host}/realtime/v1/websocket`);
  socket.onopen = () => socket.send('{');
  await once(socket, 'close');
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
  expect((await ada.from('rooms').select()).error).toBeNull();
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
