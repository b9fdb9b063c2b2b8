import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'] });

test('each window talks to its own host', async () => {
  for (const { page } of [ada, ben]) {
    await page.getByRole('button', { name: 'Profile' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    await page.getByText('Hello Ada').waitFor();
  }
});

test('fails', async () => {
  await expect.poll(() => ada.page.getByText('Helloo').count()).toBe(1);
});
