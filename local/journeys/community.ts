import type { Locator } from 'playwright-core';
import type { Person } from './openPerson.ts';

/** Where the list of channels leads to one of them. */
export const channelEntry = ({ page }: Person, name: string): Locator =>
  page.getByRole('button', { name, exact: true });

/** Opens a section of what the owner of a community looks after. */
export async function manage({ page }: Person, section: string): Promise<void> {
  await page.getByRole('button', { name: 'Open community settings' }).click();
  // The number of what waits there belongs to its name.
  const name = new RegExp(`^${section}( ?\\d+)?$`);
  await page.getByRole('dialog').getByRole('button', { name }).click();
}

/** Somebody in the list beside the open channel. */
export const memberEntry = ({ page }: Person, name: string): Locator =>
  page.locator('.communities-members').getByRole('button', { name });

export const cardOf = ({ page }: Person, name: string): Locator =>
  page.getByRole('dialog', { name: `Profile preview for ${name}` });

/** Opens the card of a member. */
export async function openCard(person: Person, name: string): Promise<Locator> {
  await memberEntry(person, name).click();
  return cardOf(person, name);
}
