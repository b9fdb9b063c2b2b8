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

test.each<[string, (sample: SampleBackend) => PromiseLike<{ error: unknown }>, object, object]>([
  [
    'a word that was never agreed',
    ({ ada }) => ada.rpc('star_note', { target_note_id: greeting }),
    { code: '42501', message: 'OWN_NOTE' },
    { code: '42501', message: 'ANOTHER_REFUSAL' },
  ],
  [
    'one that was agreed elsewhere',
    ({ ada }) => ada.rpc('tear_note', { seen_stars: 0 }),
    { code: '40001', message: 'VERSION_CONFLICT' },
    { code: '40001', message: 'ANOTHER_REFUSAL' },
  ],
  [
    'one that was agreed',
    ({ ada }) => ada.rpc('tear_note', { seen_stars: 1 }),
    { message: 'VERSION_CONFLICT' },
    { message: 'VERSION_CONFLICT' },
  ],
])('a refusal says %s', async (_, request, said, agreedWord) => {
  expect((await request(whole)).error).toMatchObject(said);
  expect((await request(agreed)).error).toMatchObject(agreedWord);
});

test.each([
  ['a procedure', ({ ada }: SampleBackend, words: object) => ada.rpc('tell', { words })],
  ['a function', ({ ada }: SampleBackend, words: object) => ada.functions.invoke('hum', { body: words })],
])('%s takes no notice of other fields in a record, and refuses other words', async (_, send) => {
  const given = { text: 'Hello', by: 'Ada', tone: 'glad', more: { loud: true, often: 2 } };
  expect((await send(whole, given)).data).toEqual(given);
  expect((await send(agreed, given)).data).toEqual({ text: 'Hello', tone: 'glad', more: { often: 2 } });
  expect((await send(whole, { tone: 'angry' })).error).toBeNull();
  expect((await send(agreed, { tone: 'angry' })).error).not.toBeNull();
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

  expect((await whole.ada.rpc('look_outside')).data).toEqual({ weather: 'sunny', signs: ['wind', 'birds'] });
  expect((await ada.rpc('look_outside')).data).toEqual({ weather: 'other', signs: ['wind', 'other'] });

  backend.db(notes).update({ id: greeting }, { mood: 'glad' });
  expect((await ada.rpc('read_note', { target_note_id: greeting })).data).not.toHaveProperty('mood');
  expect((await ada.rpc('read_mood', { target_note_id: greeting })).data).toMatchObject({ mood: 'glad' });
  const read = async () => (await ada.from('notes').select().eq('id', greeting).single()).data;
  expect(await read()).toMatchObject({ id: greeting, stars: 1 });
  expect(await read()).not.toHaveProperty('mood');

  // A word that was never agreed reads as another one, and nobody fills in what was only agreed to be there.
  for (const [tone, seen] of [
    ['loud', 'other'],
    ['very loud', 'other'],
    ['calm', 'calm'],
  ] as const) {
    backend.db(notes).update({ id: greeting }, { tone });
    expect(await read()).toMatchObject({ tone: seen });
  }
  await ada.rpc('hum_note', { target_note_id: greeting });
  expect(await read()).toMatchObject({ body: 'Hm', tone: 'calm' });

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
