import type { Measure } from './measure.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const { page, close } = await openPerson();
  await page.locator('[data-nav-key="friends"]').click();
  await page.locator('.people-tile').nth(15).waitFor();
  const openings = await page.evaluate(openProfiles);
  await close();
  return [{ name: 'A profile opens', times: openings, floor: floors.roundTrip + floors.frame, target: 150 }];
};

/** Runs in the page: goes from friend to friend, until what each tells of themselves is on the screen. */
async function openProfiles() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const find = (selector: string) => document.querySelectorAll<HTMLElement>(selector);
  const times: number[] = [];
  for (let count = 0; count < 15; count++) {
    while (find('.people-tile').length <= count) await nextFrame();
    await new Promise(resolve => setTimeout(resolve, 300));
    const started = performance.now();
    find('.people-tile')[count]!.querySelector('button')!.click();
    do await nextFrame();
    while (!find('.people-page-counts').length);
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
    find('[data-nav-key="friends"]')[0]!.click();
  }
  return times;
}
