import type { Person } from './openPerson.ts';

/** Leads somebody into a channel of the small world's community. */
export async function enterChannel({ page }: Person, channel = 'general'): Promise<void> {
  await page.locator('[data-nav-key="communities"]').click();
  await page
    .getByRole('button', { name: /^Open Small world/ })
    .last()
    .click();
  await page.getByRole('button', { name: channel, exact: true }).click();
  await page.getByPlaceholder(`Message #${channel}`).waitFor();
}
