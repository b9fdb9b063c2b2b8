import type { Person } from './openPerson.ts';

/** Types a name or an address and the password, as everybody does at a new machine. */
export async function signInByHand({ page }: Person, name: string, password: string): Promise<void> {
  await page.getByLabel('Email or username').fill(name);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

export const signOut = ({ page }: Person): Promise<void> =>
  page.getByRole('button', { name: 'Log out', exact: true }).click();

/** Answers what those are asked who have written something that nobody has got yet. */
export const leaveDrafts = ({ page }: Person): Promise<void> =>
  page.getByRole('button', { name: 'Log out and delete' }).click();

/** Opens a section of the person's own settings. */
export async function openSettings({ page }: Person, section: string): Promise<void> {
  await page.locator('[data-nav-key=settings]').click();
  await page.locator(`[data-settings-section="${section}"]`).click();
}
