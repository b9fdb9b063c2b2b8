import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleBackend, startSample } from './testing/sampleClients.ts';
import { ada, greeting, kitchen, notes } from './testing/sampleModule.ts';

let whole: SampleBackend;
let agreed: SampleBackend;
beforeAll(async () => {
  [whole, agreed] = await Promise.all([startSample(), startSample({ agreed: true })]);
});
afterAll(() => Promise.all([whole.stop(), agreed.stop()]));

const draft = { room_id: kitchen, author_id: ada, body: 'x' };
test.each<[string, (sample: SampleBackend) => PromiseLike<{ error: unknown }>, object]>([
  ['a procedure', ({ ada }) => ada.rpc('count_cheers'), { code: 'PGRST202' }],
  ['an argument', ({ ben }) => ben.rpc('star_note', { target_note_id: greeting, by: 2 }), { code: 'PGRST202' }],
  ['a value', ({ ada }) => ada.rpc('list_rooms', { order: 'age' }), { code: '22023' }],
  ['a table', ({ ada }) => ada.from('cheers').select(), { code: 'PGRST205' }],
  ['a column that is read', ({ ada }) => ada.from('notes').select('body, mood'), { code: '42703' }],
  ['a column that is looked for', ({ ada }) => ada.from('notes').select('body').is('mood', null), { code: '42703' }],
  ['a column that is written', ({ ada }) => ada.from('notes').insert({ ...draft, mood: 'glad' }), { code: 'PGRST204' }],
  ['a function', ({ ada }) => ada.functions.invoke('whisper'), { context: { status: 404 } }],
])('only the whole backend knows %s that goes beyond the agreement', async (_, request, refusal) => {
  expect((await request(whole)).error).toBeNull();
  expect((await request(agreed)).error).toMatchObject(refusal);
});

test('what was agreed goes on without the rest', async () => {
  const { ada, ben, backend } = agreed;
  expect((await ben.rpc('star_note', { target_note_id: greeting })).data).toBe(1);
  expect((await ada.rpc('cheer', { note_id: greeting })).data).toMatchObject({ note_id: greeting });
  expect((await ada.rpc('list_rooms')).data).toEqual([{ name: 'Kitchen' }]);
  expect((await whole.ada.rpc('list_rooms')).data).toEqual([
    { name: 'Kitchen', note_count: expect.any(Number) },
    { name: 'Garden' },
  ]);

  expect((await whole.ada.rpc('look_outside')).data).toEqual({ weather: 'sunny' });
  expect((await ada.rpc('look_outside')).data).toEqual({ weather: 'other' });

  backend.db(notes).update({ id: greeting }, { mood: 'glad' });
  expect((await ada.rpc('read_note', { target_note_id: greeting })).data).not.toHaveProperty('mood');
  const read = await ada.from('notes').select().eq('id', greeting).single();
  expect(read.data).toMatchObject({ id: greeting, stars: 1 });
  expect(read.data).not.toHaveProperty('mood');

  const heard = Promise.withResolvers<object>();
  const channel = ada.channel('notes');
  channel.on('postgres_changes', { event: 'UPDATE', schema: 'public', table: 'notes' }, heard.resolve);
  await new Promise<void>(joined => channel.subscribe(state => state === 'SUBSCRIBED' && joined()));
  const changes = setInterval(() => backend.db(notes).update({ id: greeting }, { body: 'Hello again' }), 20);
  const change = await heard.promise;
  clearInterval(changes);
  expect(change).toMatchObject({ new: { body: 'Hello again' } });
  expect(change).not.toHaveProperty('new.mood');
});
