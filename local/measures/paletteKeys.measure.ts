import type { Measure } from './measure.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const person = await openPerson();
  const { page } = person;
  await page.locator('.sidebar-community').first().click();
  await page.keyboard.press('Control+k');
  // The members are there.
  await page.locator('.command-palette input').fill('an');
  await page.locator('.command-palette fieldset[aria-label="People"] > :nth-child(7)').waitFor();
  const times = await page.evaluate(typeWords);
  await person.close();
  return [{ name: 'The palette answers a key', times: times.slice(4), floor: floors.frame, target: 20 }];
};

/** Runs in the page. Each time ends where the browser begins to paint the results. */
async function typeWords() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const field = document.querySelector<HTMLInputElement>('.command-palette input')!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
  const times: number[] = [];
  for (const word of ['street', 'town', 'district', 'whole', 'street 19', 'open']) {
    for (let length = 1; length <= word.length; length++) {
      await nextFrame();
      const started = performance.now();
      setValue.call(field, word.slice(0, length));
      field.dispatchEvent(new Event('input', { bubbles: true }));
      await nextFrame();
      times.push(performance.now() - started);
    }
  }
  return times;
}
