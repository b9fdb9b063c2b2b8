import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const person = await openPerson();
  const { page } = person;
  await page.locator('[data-nav-key="settings"]').click();
  await page.locator('.settings-account-person').waitFor();
  await page.keyboard.press('Escape');
  const openings = await page.evaluate(openSettings);
  await page.locator('[data-nav-key="settings"]').click();
  await page.locator('.settings-modal').waitFor();
  const keys = await page.evaluate(typeWords, {
    field: '.settings-modal input',
    words: ['tray', 'gizlilik', 'delete', 'nobody', 'dark'],
  });
  await person.close();
  const { frame } = floors;
  return [
    { name: 'The settings open with their section', times: openings, floor: frame, target: 100 },
    { name: 'A key in the search of the settings', times: keys.slice(4), floor: frame, target: 1.2 * frame },
  ];
};

/** Runs in the page: opens the settings and closes them again, until the section's first choice is on the screen. */
async function openSettings() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const times: number[] = [];
  for (let count = 0; count < 15; count++) {
    while (document.querySelector('.settings-modal')) await nextFrame();
    await new Promise(resolve => setTimeout(resolve, 300));
    const started = performance.now();
    document.querySelector<HTMLElement>('[data-nav-key="settings"]')!.click();
    do await nextFrame();
    while (!document.querySelector('.settings-account-person'));
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
    document.querySelector<HTMLElement>('.settings-modal .modal-close')!.click();
  }
  return times;
}
