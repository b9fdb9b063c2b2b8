/*
 * Lets two people compete for one place at a third person's shared screen. The place passes from
 * Ada to Dora, and Ada then queues, leaves the line and queues again. The steps build on each
 * other, since each decides who holds the place.
 */
import { expect, test } from 'vitest';
import { community_live_screen_sessions as streams } from '../backend/modules/live/shares.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { goTo, press } from './evening.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';
import { join, voiceRooms } from './voiceRoom.ts';

/** Nobody has agreed yet how people stand in line before a full stream. */
const { ada, ben, dora, backend } = await journey({
  people: ['ada', 'ben', 'dora'],
  channel: 'general',
  seeds: [voiceRooms],
  agreed: false,
});

const next = ({ page }: Person) => page.getByText('You’re next').first();
async function openStream(person: Person) {
  await goTo(person, 'live');
  await person.page.getByRole('button', { name: 'Ben is live' }).first().click();
}
async function watch({ page }: Person) {
  const video = page.getByLabel('Live stream: Ben is live');
  // `videoWidth` is 0 until the video knows its picture's size, so this proves a stream that
  // arrives and not just a player on the page.
  await expect.poll(() => video.evaluate((one: HTMLVideoElement) => one.videoWidth)).toBeGreaterThan(0);
}

test('a full stream lets the next one in without a click, and whoever leaves the line may stand there again', async () => {
  await join(ben);
  await press(ben, 'Share screen');
  await ben.page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true }).click();
  await openStream(ada);
  await watch(ada);
  // The limit is lowered to 1 in the table once Ada is watching, so she fills the stream and Dora
  // has to wait.
  backend.db(streams).update({ broadcaster_user_id: smallPeople.ben.id }, { viewer_capacity: 1 });
  await openStream(dora);
  await next(dora).waitFor();
  // Ada gives up her place by going back to the list; Dora's picture has to start without a press
  // of hers.
  await goTo(ada, 'live');
  await watch(dora);
  await openStream(ada);
  await press(ada, 'Leave queue');
  await openStream(ada);
  await next(ada).waitFor();
});
