import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { community_events } from '../../../local/backend/modules/communities/events.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createCommunityCalendar } from './communityCalendar.ts';

const world = openSmallWorld();

const plan = (title: string, minutesFromNow: number) =>
  world.db(community_events).insert({
    community_id: small.community,
    title,
    starts_at: new Date(Date.now() + minutesFromNow * 60_000).toISOString(),
    created_by: smallPeople.ada.id,
  });

test('people see what goes on or comes, and say that they come', async () => {
  const [, now, next] = [plan('Yesterday', -1440), plan('Now', -30), plan('Next', 60)];
  const { listUpcoming, attend } = createCommunityCalendar(sampleBackend(world.ben));
  expect(await attend(next.id)).toBe('going');
  expect(await listUpcoming(small.community)).toMatchObject([
    { id: now.id, attendeeCount: 0 },
    { id: next.id, attendeeCount: 1, currentUserRsvp: 'going' },
  ]);
  const stranger = createCommunityCalendar(sampleBackend(world.cem));
  await expect(stranger.attend(next.id)).rejects.toThrow();
});
