import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const person = await openPerson();
  const { page } = person;
  const entry = page.locator('[data-nav-key="friends"]');
  await entry.click();
  await page.locator('.people-heading', { hasText: /5\d\d/ }).waitFor();
  const openings = await page.evaluate(openFriends);
  const keys = await page.evaluate(typeWords, {
    field: '.people-friends input',
    words: ['ada', 'milo', 'olga', 'nobody', 'li'],
  });
  await person.close();
  const { frame } = floors;
  return [
    { name: '500 friends open', times: openings, floor: frame, target: 100 },
    { name: 'A key in the search for people', times: keys.slice(4), floor: frame, target: 1.2 * frame },
  ];
};

/** Runs in the page: leaves the friends and comes back, until their faces are on the screen. */
async function openFriends() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const go = (key: string) => document.querySelector<HTMLElement>(`[data-nav-key="${key}"]`)!.click();
  const times: number[] = [];
  for (let count = 0; count < 15; count++) {
    go('feed');
    while (document.querySelector('.people-tile')) await nextFrame();
    await new Promise(resolve => setTimeout(resolve, 300));
    const started = performance.now();
    go('friends');
    do await nextFrame();
    while (!document.querySelector('.people-tile'));
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
  }
  return times;
}
