import { messages } from '../backend/modules/chat/messages.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { type Measure, median, repeat } from './measure.ts';
import { writeMessages } from './writeMessages.ts';

export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const person = await openPerson();
  const { page } = person;
  const channel = (name: string) => page.getByRole('button', { name, exact: true });
  const enter = async () => {
    await page.locator('[data-nav-key="communities"]').click();
    await page.getByRole('button', { name: 'Open The whole town' }).last().click();
  };
  await enter();

  /** The first time in a page: nothing of the channel is there yet but the code that shows it. */
  const openings = await repeat(8, async () => {
    await channel('street-1').click();
    await page.reload();
    await enter();
    await page.getByRole('heading', { name: 'street-1' }).waitFor();
    return channel('town-square').evaluate(openChannel);
  });
  const { frames, jumps, doubles, seen } = await page.evaluate(scrollBack, 2000);
  const { id: channel_id } = backend.db(channels).find({ name: 'town-square' })!;
  const newest = backend
    .db(messages)
    .page({ channel_id }, { orderBy: 'sequence', descending: true, limit: seen.length });
  const shownIds = new Set(seen);
  const missing = newest.filter(({ id }) => !shownIds.has(id)).length;
  const { keys, shown, confirmed, plain } = await page.evaluate(writeMessages, backend.address);
  await person.close();

  const { frame, roundTrip } = floors;
  const line = median(plain);
  return [
    { name: 'A channel of 100,000 opens', times: openings, floor: roundTrip + frame, target: 250 },
    { name: 'It scrolls back, each picture', times: frames, floor: frame, target: 1.2 * frame },
    { name: 'Jumps, messages missing or twice', unit: '', times: [jumps + doubles + missing], floor: 0, target: 0 },
    { name: 'A key is written', times: keys, floor: frame, target: 1.2 * frame },
    { name: 'A sent message is shown', times: shown, floor: line, target: 1.2 * line },
    { name: 'It is confirmed', times: confirmed, floor: line + roundTrip, target: 2 * line + roundTrip },
  ];
};

/* The following run in the page. */

async function openChannel(button: HTMLElement) {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const started = performance.now();
  button.click();
  while (!document.querySelector('.message-list [data-message-id]')) await nextFrame();
  // The frame that was prepared now is on screen when the next one begins.
  await nextFrame();
  return performance.now() - started;
}

async function scrollBack(count: number) {
  const list = document.querySelector('.message-list')!;
  const view = list.closest('section')!;
  const { left, top, width, height } = view.getBoundingClientRect();
  const frames: number[] = [];
  const seen = new Set<string>();
  let [jumps, doubles] = [0, 0];
  let last = await new Promise<number>(requestAnimationFrame);
  while (seen.size < count) {
    const row = document.elementFromPoint(left + width / 2, top + height / 2)?.closest('[data-message-id]');
    const before = row?.getBoundingClientRect().top ?? Number.NaN;
    view.scrollTop -= 200;
    const now = await new Promise<number>(requestAnimationFrame);
    frames.push(now - last);
    last = now;
    // Less than the whole way where the next messages are still to come.
    const way = (row?.getBoundingClientRect().top ?? Number.NaN) - before;
    if (!(way > -2 && way < 202)) jumps++;
    const ids = Array.from(list.querySelectorAll<HTMLElement>('[data-message-id]'), row => row.dataset.messageId!);
    doubles += ids.length - new Set(ids).size;
    for (const id of ids) seen.add(id);
  }
  return { frames, jumps, doubles, seen: [...seen] };
}
