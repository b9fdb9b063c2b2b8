import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleBackend, startSample } from '../testing/sampleClients.ts';
import { ada, ben, greeting, guests, kitchen, notes, rooms } from '../testing/sampleModule.ts';

let sample: SampleBackend;
const toNote = (body: string) => ({ room_id: kitchen, author_id: ada, body });

beforeAll(async () => {
  sample = await startSample();
  const { db } = sample.backend;
  const more = { room_id: kitchen, author_id: ben };
  db(notes).insert({ ...more, body: 'Äpfel, "fresh"', stars: 3 });
  db(notes).insert({ ...more, body: '100% done', stars: 3, hidden_at: '2026-01-01T00:00:00Z' });
  db(notes).insert({ ...more, body: 'bread', stars: 1 });
});
afterAll(() => sample.stop());

const read = () => sample.ada.from('notes').select('body');
test.each([
  ['equal', () => read().eq('author_id', ada), ['Hello Ben']],
  ['unequal, which skips nulls', () => read().neq('hidden_at', '2020-01-01'), ['100% done']],
  ['empty', () => read().is('hidden_at', null).eq('stars', 3), ['Äpfel, "fresh"']],
  ['not empty', () => read().not('hidden_at', 'is', null), ['100% done']],
  ['one of', () => read().in('body', ['Äpfel, "fresh"', 'bread']), ['Äpfel, "fresh"', 'bread']],
  ['none of', () => read().not('stars', 'in', '(0,3)'), ['bread']],
  ['a pattern in any case', () => read().ilike('body', 'äp%'), ['Äpfel, "fresh"']],
  ['a pattern with a real per cent sign', () => read().like('body', '1__\\%%'), ['100% done']],
  ['alternatives', () => read().or('stars.eq.1,and(stars.gte.3,body.ilike."%, \\"F%")'), ['Äpfel, "fresh"', 'bread']],
  ['two orders', () => read().order('stars').order('body').gt('stars', 0), ['bread', '100% done', 'Äpfel, "fresh"']],
  ['a page', () => read().order('body', { ascending: false }).range(1, 2), ['bread', 'Äpfel, "fresh"']],
  ['a page behind a cursor', () => read().order('body').gt('body', 'Äpfel, "fresh"').limit(1), ['bread']],
  ['nulls first', () => read().order('hidden_at', { nullsFirst: true }).order('body').limit(1), ['Äpfel, "fresh"']],
])('reads %s', async (_, query, bodies) => {
  const { data, error } = await query();
  expect({ error, bodies: data?.map(({ body }) => body) }).toEqual({ error: null, bodies });
});

test('counts all that the caller may read, and gives 1,000 at once', async () => {
  const { backend, visitor } = sample;
  const { id } = backend.db(rooms).insert({ name: 'Hall' });
  backend.db.transaction(() => {
    for (let count = 0; count < 1200; count++) backend.db(notes).insert({ ...toNote(`${count}`), room_id: id });
    backend.db(guests).insert({ room_id: id, person_id: ada });
  });
  const { data, count } = await sample.ada.from('notes').select('*', { count: 'exact' }).eq('room_id', id);
  expect([data?.length, count]).toEqual([1000, 1200]);
  expect((await sample.ben.from('notes').select('*', { count: 'exact', head: true }).eq('room_id', id)).count).toBe(0);
  expect((await visitor.from('notes').select()).data).toEqual([]);
});

test('writes, merges and deletes within the rules', async () => {
  const mine = () => sample.ada.from('notes');
  const theirs = () => sample.ben.from('notes');
  const added = await mine()
    .insert({ ...toNote('draft'), key: 'k' })
    .select('id, body')
    .single();
  expect(added.data).toEqual({ id: expect.any(String), body: 'draft' });

  const again = { ...toNote('better'), key: 'k' };
  const onConflict = 'author_id,key';
  expect((await mine().upsert(again, { onConflict }).select('id, body')).data).toEqual([
    { id: added.data?.id, body: 'better' },
  ]);
  expect((await mine().upsert(again, { onConflict, ignoreDuplicates: true }).select()).data).toEqual([]);

  expect((await theirs().update({ body: 'taken over' }).eq('id', added.data?.id).select()).data).toEqual([]);
  await theirs().delete().eq('id', added.data?.id);
  expect((await mine().update({ body: 'best' }).eq('id', added.data?.id).select('body')).data).toEqual([
    { body: 'best' },
  ]);
  expect((await mine().delete().eq('id', added.data?.id)).status).toBe(204);
  expect((await read().eq('key', 'k')).data).toEqual([]);
});

test('follows deleted rows to those that refer to them', async () => {
  const { db } = sample.backend;
  const { id: room_id } = db(rooms).insert({ name: 'Attic' });
  const { id } = db(notes).insert({ ...toNote('pinned'), room_id });
  const { id: other } = db(rooms).insert({ name: 'Cellar', pinned_note_id: id });
  db(rooms).delete({ id: room_id });
  expect([db(notes).get(id), db(rooms).get(other)?.pinned_note_id]).toEqual([undefined, null]);
  expect(() => db(notes).insert({ ...toNote('lost'), room_id })).toThrow('foreign key');
});

test.each([
  ['no row where one is needed', () => read().eq('body', 'none').single(), 'PGRST116', 406],
  ['two rows where one is allowed', () => read().eq('stars', 3).maybeSingle(), 'PGRST116', 406],
  ['an unknown table', () => sample.ada.from('nothing').select(), 'PGRST205', 404],
  ['a table of accounts', () => sample.ada.from('auth.users').select(), 'PGRST205', 404],
  ['an unknown column', () => sample.ada.from('notes').select('nothing'), '42703', 400],
  ['a column that cannot be written', () => sample.ada.from('notes').insert({ nothing: 1 }), 'PGRST204', 400],
  ['an id that is none', () => read().eq('id', '7'), '22P02', 400],
  ['a missing value', () => sample.ada.from('notes').insert({ room_id: kitchen, author_id: ada }), '23502', 400],
  ['a second row of one key', () => sample.ada.from('notes').insert({ ...toNote('x'), key: 'first' }), '23505', 409],
  ['another author', () => sample.ben.from('notes').insert(toNote('x')), '42501', 403],
  ['a visitor', () => sample.visitor.from('notes').insert(toNote('x')), '42501', 401],
  ['giving a row away', () => sample.ada.from('notes').update({ author_id: ben }).eq('id', greeting), '42501', 403],
  ['deleting everything', () => sample.ada.from('notes').delete(), '21000', 400],
  ['an unknown procedure', () => sample.ada.rpc('nothing'), 'PGRST202', 404],
  ['an unknown argument', () => sample.ada.rpc('list_people', { page: 2 }), 'PGRST202', 404],
  ['a procedure for members', () => sample.visitor.rpc('star_note', { target_note_id: greeting }), '42501', 401],
  ['what a procedure refuses', () => sample.ada.rpc('star_note', { target_note_id: ada }), 'P0001', 400],
])('refuses %s', async (_, request, code, status) => {
  const reply = await request();
  expect([reply.error?.code, reply.status]).toEqual([code, status]);
});

test('undoes what a procedure did before it refused', async () => {
  const star = (client: typeof sample.ada) => client.rpc('star_note', { target_note_id: greeting, by: 2 });
  expect((await star(sample.ada)).error?.message).toBe('OWN_NOTE');
  expect((await star(sample.ben)).data).toBe(2);
  expect((await sample.visitor.rpc('list_people')).data).toHaveLength(3);
});

test('orders and narrows what a procedure answers', async () => {
  const people = sample.visitor.rpc('list_people').select('name').order('name', { ascending: false });
  expect((await people).data).toEqual([{ name: 'cleo' }, { name: 'ben' }, { name: 'ada' }]);
  expect((await sample.visitor.rpc('list_people').select('name, kind')).error?.code).toBe('42703');
});
