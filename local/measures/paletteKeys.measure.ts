import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const person = await openPerson();
  const { page } = person;
  await page.locator('.sidebar-community').first().click();
  await page.keyboard.press('Control+k');
  // The members are there.
  await page.locator('.command-palette input').fill('an');
  await page.locator('.command-palette fieldset[aria-label="People"] > :nth-child(7)').waitFor();
  const times = await page.evaluate(typeWords, {
    field: '.command-palette input',
    words: ['street', 'town', 'district', 'whole', 'street 19', 'open'],
  });
  await person.close();
  return [{ name: 'The palette answers a key', times: times.slice(4), floor: floors.frame, target: 20 }];
};
