import { channels } from '../backend/modules/communities/communities.ts';
import type { Person } from '../journeys/openPerson.ts';
import { inVoice } from '../journeys/voiceRoom.ts';
import { addCrowdedMeeting, crowdedCorner } from './crowdedMeeting.ts';
import { type Measure, median, repeat } from './measure.ts';

export const measure: Measure = async ({ openPerson, backend, floors }) => {
  const { id: roomId, community_id: communityId } = addCrowdedMeeting(backend.db);
  const person = await openPerson();
  const { page, desktop } = person;
  await page.locator('[data-nav-key="communities"]').waitFor();
  const joinButton = page.getByRole('button', { name: 'Join meeting' });
  const enter = async () => {
    await desktop.openUrl(`zuvan://meeting/${communityId}/room/${roomId}`);
    return joinButton.evaluate(join);
  };
  const leave = () => page.getByRole('button', { name: 'Leave meeting' }).click();

  await page.waitForTimeout(3000);
  // The first time also loads what it shows.
  await enter();
  await page.keyboard.press('c');
  await page.locator('.meetings-chat [data-message-id]').first().waitFor();
  const openings = await repeat(8, () => page.evaluate(openChat));
  await leave();
  const pictures: number[] = [];
  const joins = await repeat(16, async () => {
    const time = await enter();
    pictures.push(await page.evaluate(showCopy));
    await leave();
    return time;
  });
  backend.db(channels).insert(crowdedCorner);
  // The room is there at some moment between two pictures.
  const floor = median(await measureRoom(person)) + floors.frame / 2 + median(pictures);
  await person.close();
  return [
    { name: 'A meeting is joined', times: joins, floor, target: 1.2 * floor },
    { name: 'Its chat opens again', times: openings, floor: floors.frame, target: 100 },
  ];
};

/** How long the same person takes into a plain voice room with the same others. */
function measureRoom(person: Person): Promise<number[]> {
  const { id: channelId, community_id: communityId } = crowdedCorner;
  return repeat(16, async () => {
    const time = await inVoice(
      person,
      async (voice, place) => {
        const start = performance.now();
        await voice.join({ ...place, muted: true });
        return performance.now() - start;
      },
      { communityId, channelId },
    );
    await inVoice(person, voice => voice.leave());
    return time;
  });
}

async function join(button: HTMLElement): Promise<number> {
  const start = performance.now();
  button.click();
  while (!document.querySelector('.meetings-tile')) await new Promise(requestAnimationFrame);
  // The frame that was prepared now is on screen when the next one begins.
  await new Promise(requestAnimationFrame);
  return performance.now() - start;
}

/** How long the browser alone takes to show the same meeting, without the application. */
async function showCopy(): Promise<number> {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const meeting = document.querySelector<HTMLElement>('.meetings-window')!;
  const copy = meeting.cloneNode(true) as Element;
  meeting.style.display = 'none';
  for (let frame = 0; frame < 4; frame++) await nextFrame();
  const start = performance.now();
  meeting.after(copy);
  await nextFrame();
  const time = performance.now() - start;
  copy.remove();
  meeting.style.display = '';
  await nextFrame();
  return time;
}

async function openChat(): Promise<number> {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const press = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'c', bubbles: true }));
  press();
  await nextFrame();
  const start = performance.now();
  press();
  while (!document.querySelector('.meetings-chat [data-message-id]')) await nextFrame();
  // The frame that was prepared now is on screen when the next one begins.
  await nextFrame();
  return performance.now() - start;
}
