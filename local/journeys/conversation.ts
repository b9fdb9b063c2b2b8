import type { Person } from './openPerson.ts';

/** Leads somebody into a channel of the small world's community. */
export async function enterChannel({ page }: Person, channel = 'general'): Promise<void> {
  const community = page.getByRole('button', { name: /^Open Small world/ });
  const isThere = await community.and(page.locator('[aria-current="page"]')).first().isVisible();
  if (!isThere) {
    await page.locator('[data-nav-key="communities"]').click();
    await community.last().click();
  }
  await page.getByRole('button', { name: channel, exact: true }).click();
  await page.getByPlaceholder(`Message #${channel}`).waitFor();
}

/** Where people write into the open channel. */
export const field = ({ page }: Pick<Person, 'page'>) => page.getByRole('textbox', { name: /^Message #/ });

/** Sends messages into the open channel, one after the other. */
export async function say(person: Pick<Person, 'page'>, ...texts: string[]): Promise<void> {
  for (const text of texts) {
    await field(person).fill(text);
    await field(person).press('Enter');
  }
}

export const messageOf = ({ page }: Pick<Person, 'page'>, text: string) =>
  page.locator('[data-message-id]').filter({ hasText: text });

/** Waits until a message of these words is in view. */
export const read = (person: Pick<Person, 'page'>, text: string): Promise<void> =>
  messageOf(person, text).first().waitFor();

/** Chooses from the menu of a message. */
export async function chooseForMessage(person: Person, text: string, item: string): Promise<void> {
  await messageOf(person, text).click({ button: 'right' });
  await person.page.getByRole('menuitem', { name: item }).click();
}
