import type { Person } from './openPerson.ts';

/** Shows a screen to everybody, from Live Now until the stream is on the air. */
export async function goLive({ page }: Person, title: string): Promise<void> {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await page.locator('[data-nav-key="live"]').click();
  await button('Go Live').first().click();
  await button('Choose a screen').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Take this' }).click();
  await page.getByText('Only you see this').waitFor();
  await page.getByRole('textbox', { name: 'Title' }).fill(title);
  const pledge = page.getByRole('checkbox', { name: /^I show only what I may show/ });
  if (await pledge.count()) await pledge.click();
  await page.getByRole('main').getByRole('button', { name: 'Go Live' }).click();
  await button('End stream').waitFor();
}
