import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type SampleBackend, startSample } from '../testing/sampleClients.ts';
import { ada, greeting, guests, kitchen, notes, rooms } from '../testing/sampleModule.ts';

let sample: SampleBackend;
beforeAll(async () => {
  sample = await startSample();
});
afterAll(() => sample.stop());

const joined = (channel: RealtimeChannel) =>
  new Promise<string>(resolve => channel.subscribe((status, error) => resolve(error?.message ?? status)));

const change = { schema: 'public', table: 'notes', filter: `room_id=eq.${kitchen}` };

/** Everything that one person hears of the notes in the kitchen, and of deleted ones everywhere. */
async function listen(client: SupabaseClient) {
  const heard: object[] = [];
  const channel = client.channel('kitchen', { config: { postgres_changes_options: { wait: true } } });
  channel
    .on('postgres_changes', { event: '*', ...change }, ({ eventType, new: row, old }) =>
      heard.push({ [eventType]: 'body' in row ? row.body : old }),
    )
    .on('postgres_changes', { event: 'DELETE', schema: 'public', table: 'notes' }, ({ old }) =>
      heard.push({ DELETE: old }),
    );
  expect(await joined(channel)).toBe('SUBSCRIBED');
  return heard;
}

test('tells of changes what each subscriber may read, and of deletions the key alone', async () => {
  const { db } = sample.backend;
  const [toAda, toVisitor] = [await listen(sample.ada), await listen(sample.visitor)];
  const { id } = db(notes).insert({ room_id: kitchen, author_id: ada, body: 'tea' });
  db(notes).update({ id }, { body: 'tea!' });
  const elsewhere = db(rooms).insert({ name: 'Hall' }).id;
  db(guests).insert({ room_id: elsewhere, person_id: ada });
  const { id: other } = db(notes).insert({ room_id: elsewhere, author_id: ada, body: 'coat' });
  db(notes).delete({ room_id: elsewhere });
  db(notes).delete({ id });
  const deletions = [{ DELETE: { id: other } }, { DELETE: { id } }];
  await vi.waitFor(() => expect(toAda).toEqual([{ INSERT: 'tea' }, { UPDATE: 'tea!' }, ...deletions]));
  expect(toVisitor).toEqual(deletions);
});

test('lets only those into a private topic whom its rule admits', async () => {
  const enter = (client: SupabaseClient, room: string) =>
    joined(client.channel(`presence:room:${room}`, { config: { private: true } }));
  expect(await enter(sample.ada, kitchen)).toBe('SUBSCRIBED');
  expect(await enter(sample.visitor, kitchen)).toContain('Unauthorized');
  expect(await enter(sample.ada, greeting)).toContain('Unauthorized');
  expect(sample.backend.joinedTopics().filter(topic => topic.startsWith('presence:'))).toEqual([
    `presence:room:${kitchen}`,
  ]);
});

test('shows who is there and passes on what they say, also after the connection was lost', async () => {
  const enter = (client: SupabaseClient, name: string) => {
    const seen = { arrivals: 0, heard: [] as unknown[] };
    const channel = client.channel('lobby', { config: { presence: { key: name } } });
    channel
      .on('presence', { event: 'sync' }, () => {})
      .on('broadcast', { event: 'typing' }, ({ payload }) => seen.heard.push(payload))
      .subscribe(status => {
        if (status !== 'SUBSCRIBED') return;
        seen.arrivals++;
        void channel.track({ mood: 'awake' });
      });
    return { channel, seen };
  };
  const [ada, ben] = [enter(sample.ada, 'ada'), enter(sample.ben, 'ben')];
  const present = () => [ada, ben].map(({ channel }) => Object.keys(channel.presenceState()).sort());
  const everybody = ['ada', 'ben'];
  await vi.waitFor(() => expect(present()).toEqual([everybody, everybody]));
  await ada.channel.send({ type: 'broadcast', event: 'typing', payload: { who: 'Ada ✓' } });
  await vi.waitFor(() => expect(ben.seen.heard).toEqual([{ who: 'Ada ✓' }]));
  expect(ada.seen.heard).toEqual([]);

  sample.backend.trouble.closeSockets();
  await vi.waitFor(() => expect([ada.seen.arrivals, ben.seen.arrivals]).toEqual([2, 2]));
  await vi.waitFor(() => expect(present()).toEqual([everybody, everybody]));
  await sample.ben.removeChannel(ben.channel);
  await vi.waitFor(() => expect(present()[0]).toEqual(['ada']));
});
