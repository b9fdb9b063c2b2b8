import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

export const measure: Measure = async ({ openPerson, floors: { frame } }) => {
  const person = await openPerson();
  const { page } = person;
  await page.locator('[data-nav-key="communities"]').click();
  await page.getByRole('button', { name: 'Open The whole town' }).last().click();
  // Everything has loaded once.
  await page.locator('.communities-members [data-arrow-stop]').nth(9).waitFor();
  await page.locator('.message-list [data-message-id]').first().waitFor();
  const openings = await page.evaluate(openAgain);
  const channels = await page.evaluate(scrollThrough, '.communities-sidebar .ui-scroll-view');
  const members = await page.evaluate(scrollThrough, '.communities-members .ui-scroll-view');
  const keys = await page.evaluate(typeWords, {
    field: '.communities-sidebar input',
    words: ['street-19', 'district', 'town', 'street'],
  });
  await person.close();
  return [
    { name: 'A community of 5,000 opens again', times: openings, floor: frame, target: 150 },
    { name: 'Its 200 channels scroll, each picture', times: channels, floor: frame, target: 1.2 * frame },
    { name: 'Its members scroll, each picture', times: members, floor: frame, target: 1.2 * frame },
    { name: 'Its channels are searched, each key', times: keys, floor: frame, target: 1.2 * frame },
  ];
};

/* The following run in the page. */

async function openAgain() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const press = (selector: string) => document.querySelector<HTMLElement>(selector)!.click();
  const shown = [
    '.communities-sidebar .channel-type-text',
    '.communities-members [data-arrow-stop]',
    '[data-message-id]',
  ];
  const times: number[] = [];
  while (times.length < 12) {
    press('[data-nav-key="communities"]');
    do await nextFrame();
    while (!document.querySelector('.community-hub'));
    const started = performance.now();
    press('.server-rail [aria-label^="Open The whole town"]');
    // Pressed while a frame is prepared, what is drawn at once belongs to that frame.
    await null;
    while (!shown.every(part => document.querySelector(part))) await nextFrame();
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
  }
  return times;
}

async function scrollThrough(selector: string) {
  const view = document.querySelector(selector)!;
  const frames: number[] = [];
  let last = await new Promise<number>(requestAnimationFrame);
  while (frames.length < 150) {
    view.scrollTop += 120;
    const now = await new Promise<number>(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  return frames;
}
