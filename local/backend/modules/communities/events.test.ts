import { expect, test } from 'vitest';
import type { Services } from '../../core/module.ts';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { notifications } from '../notifications/notifications.ts';
import { user_follows } from '../people/relations.ts';
import { communities, community_members } from './communities.ts';
import { giveUpPlaces } from './eventAnswers.ts';
import { followTheClock } from './eventPlanning.ts';
import { community_event_rsvps, community_events, event_comments, event_invitations } from './events.ts';

const world = openSmallWorld({ each: true });
type Name = 'ada' | 'ben' | 'cem' | 'dora';

const plan = (changes: object) =>
  world.db(community_events).insert({
    community_id: small.community,
    title: 'Walk',
    starts_at: new Date(Date.now() + 3_600_000).toISOString(),
    created_by: smallPeople.ben.id,
    ...changes,
  });
async function whoSees(table: string): Promise<Name[]> {
  const answers = await Promise.all(
    (['ada', 'ben', 'cem', 'dora'] as const).map(async name => {
      const { data } = await world[name].from(table).select('*');
      return data?.length ? [name] : [];
    }),
  );
  return answers.flat();
}

// Ben plans it. Ada owns the community, Dora is a member, Cem is none.
test.each<[string, object, Name[]]>([
  ['in public', { visibility: 'public' }, ['ada', 'ben', 'cem', 'dora']],
  ['for the community', { visibility: 'community_only' }, ['ada', 'ben', 'dora']],
  ['in a channel that few see', { visibility: 'public', channel_id: small.backRoom }, ['ada', 'ben']],
  ['for followers', { visibility: 'followers' }, ['ben', 'cem']],
  ['for those invited', { visibility: 'private' }, ['ben', 'dora']],
  ['in secret', { visibility: 'secret' }, ['ben', 'dora']],
  ['as a draft', { visibility: 'public', status: 'draft' }, ['ada', 'ben']],
])('what is planned %s is seen and talked about by nobody else', async (_, changes, names) => {
  const { id: event_id } = plan(changes);
  const { ben, cem, dora } = smallPeople;
  world.db(user_follows).insert({ follower_id: cem.id, followed_id: ben.id });
  if (names.includes('dora') && !names.includes('ada')) {
    const invitation = { event_id, user_id: dora.id, invited_by: ben.id, token_hash: 'secret' };
    world.db(event_invitations).insert({ ...invitation, expires_at: new Date().toISOString() });
  }
  world.db(event_comments).insert({ event_id, user_id: ben.id, content: 'Bring shoes' });
  expect(await whoSees('community_events')).toEqual(names);
  expect(await whoSees('event_comments')).toEqual(names);
});

test('people who keep apart find nothing of each other among events: neither what they plan nor what they say', async () => {
  plan({ visibility: 'public', community_id: null });
  const { id: event_id } = plan({ visibility: 'public' });
  const [ben, cem] = [smallPeople.ben.id, smallPeople.cem.id];
  world.db(event_comments).insert({ event_id, user_id: ben, content: 'Bring shoes' });
  const found = async (name: Name) => {
    const answers = ['community_events', 'event_comments'].map(table => world[name].from(table).select('id'));
    return (await Promise.all(answers)).map(({ data }) => data?.length);
  };
  expect(await found('cem')).toEqual([2, 1]);
  await call(world.ben, 'block_user', { target_user_id: cem });
  expect(await found('cem')).toEqual([1, 0]);
  expect(await found('ben')).toEqual([2, 1]);
});

test('what a closed community plans in public stays inside', async () => {
  world.db(communities).update({ id: small.community }, { visibility: 'secret' });
  plan({ visibility: 'public' });
  expect(await whoSees('community_events')).toEqual(['ada', 'ben', 'dora']);
});

test('people answer, comment and change only what is theirs', async () => {
  const { id: target_event_id } = plan({ chat_enabled: false });
  await call(world.dora, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  expect(await whoSees('community_event_rsvps')).toEqual(['dora']);
  expect(world.db(community_event_rsvps).size).toBe(1);
  const comment = { event_id: target_event_id, user_id: smallPeople.dora.id, content: 'Hello' };
  expect((await world.dora.from('event_comments').insert(comment)).error).not.toBeNull();
  const correction = { target_event_id, payload: { title: 'Run' } };
  expect((await world.dora.rpc('update_zuvan_event', correction)).error).toMatchObject({ code: '42501' });
  expect((await world.ada.rpc('update_zuvan_event', correction)).error).toBeNull();
});

test('whoever is no longer in a community hears nothing more of what it plans', async () => {
  const { id: target_event_id } = plan({});
  const { id: user_id } = smallPeople.dora;
  await call(world.dora, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  world.db(community_members).delete({ user_id });
  await call(world.ben, 'update_zuvan_event', { target_event_id, payload: { locationData: { venueName: 'Pier' } } });
  expect(world.db(notifications).where({ recipient_id: user_id })).toEqual([]);
});

test('whoever has left a community leaves their place to those who wait for one', async () => {
  const { id: target_event_id } = plan({ capacity: 1 });
  const { ada, dora } = smallPeople;
  const answer = (name: Name) =>
    call(world[name], 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  await answer('dora');
  await answer('ada');
  world.db(community_members).delete({ user_id: dora.id });
  giveUpPlaces(world.db);
  expect(world.db(community_event_rsvps).where()).toMatchObject([{ user_id: ada.id, status: 'going' }]);
  expect(world.db(notifications).where()).toMatchObject([
    { recipient_id: ada.id, notification_type: 'event_admitted' },
  ]);
});

test('members keep their place at an event while its channel is closed to them', async () => {
  const { ada, ben } = smallPeople;
  const { id: event_id } = plan({ channel_id: small.backRoom, created_by: ada.id });
  world.db(community_event_rsvps).insert({ event_id, user_id: ben.id, status: 'going' });
  expect(await whoSees('community_events')).not.toContain('ben');
  giveUpPlaces(world.db);
  expect(world.db(community_event_rsvps).size).toBe(1);
});

test('whoever is sent out of a community sees nothing more of its events, also where they were invited by name', async () => {
  const { id: target_event_id } = plan({ visibility: 'private' });
  const { id } = smallPeople.dora;
  await call(world.ben, 'invite_to_event', { target_event_id, invited_user: id });
  await call(world.dora, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  const kick = { moderation_action: 'kick', moderation_reason: 'Insults', timeout_minutes: null };
  await call(world.ada, 'moderate_community_member', {
    target_community_id: small.community,
    target_user_id: id,
    ...kick,
  });
  expect(await whoSees('community_events')).toEqual(['ben']);
  expect(world.db(community_event_rsvps).size).toBe(0);
});

test('what is put off after it has begun doesn’t go on until it begins anew', async () => {
  const { id: target_event_id } = plan({ starts_at: new Date(Date.now() - 60_000).toISOString() });
  const look = () => {
    void followTheClock.run({ db: world.db } as Services);
    return world.db(community_events).get(target_event_id)?.status;
  };
  expect(look()).toBe('live');
  const startsAt = new Date(Date.now() + 86_400_000).toISOString();
  await call(world.ben, 'update_zuvan_event', { target_event_id, payload: { startsAt } });
  expect(look()).toBe('published');
});

test('whoever is no longer in a community can’t change what they have planned for it', async () => {
  const { id: target_event_id } = plan({});
  world.db(community_members).delete({ user_id: smallPeople.ben.id });
  const cancel = { target_event_id, reason: 'Out of spite' };
  expect(await call(world.ben, 'cancel_zuvan_event', cancel)).toBe('EVENT_NOT_FOUND');
  expect(await call(world.ada, 'cancel_zuvan_event', cancel)).toMatchObject({ status: 'cancelled' });
});

test('whoever is invited hears that the event is off, unless they have said no', async () => {
  const { id: target_event_id } = plan({ visibility: 'private' });
  const { ada, cem, dora } = smallPeople;
  for (const { id } of [ada, cem, dora])
    await call(world.ben, 'invite_to_event', { target_event_id, invited_user: id });
  await call(world.ada, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  await call(world.dora, 'set_community_event_rsvp', { target_event_id, next_status: 'not_going' });
  await call(world.ben, 'cancel_zuvan_event', { target_event_id, reason: 'Flu' });
  const told = world.db(notifications).where({ notification_type: 'event_cancelled' });
  expect(told.map(({ recipient_id }) => recipient_id)).toEqual([ada.id, cem.id]);
});

test('what is answered on an event’s page is no news any more', async () => {
  const { id: target_event_id } = plan({ approval_required: true });
  const { ada, dora } = smallPeople;
  const unread = () =>
    world
      .db(notifications)
      .where({ read_at: null })
      .map(notice => notice.notification_type);
  await call(world.ben, 'invite_to_event', { target_event_id, invited_user: ada.id });
  // Whoever says so twice asks once.
  for (let times = 0; times < 2; times += 1)
    await call(world.dora, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  expect(unread()).toEqual(['event_invited', 'event_requested']);
  await call(world.ada, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });
  await call(world.ben, 'review_event_participation', { target_event_id, target_user_id: dora.id, approve: true });
  expect(unread()).toEqual(['event_admitted']);
});

test.each([
  ['hears once where people meet now', 'published', ['Railway station']],
  ['hears nothing of a draft', 'draft', []],
])('whoever comes %s', async (_, status, places) => {
  const { id: target_event_id } = plan({ status, location_data: { venueName: 'Car park' } });
  const { id: user_id } = smallPeople.dora;
  world.db(community_event_rsvps).insert({ event_id: target_event_id, user_id, status: 'going' });
  for (const title of ['Walk', 'Long walk']) {
    const payload = { title, locationData: { venueName: 'Railway station' } };
    await call(world.ben, 'update_zuvan_event', { target_event_id, payload });
  }
  const heard = world.db(notifications).where({ recipient_id: user_id });
  expect(heard.map(({ safe_metadata }) => safe_metadata.venue)).toEqual(places);
});
