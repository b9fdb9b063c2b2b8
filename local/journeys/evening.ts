import type { Person } from './openPerson.ts';

/* What the people of the evening do again and again. */

export const press = ({ page }: Person, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

export const goTo = ({ page }: Person, place: string) => page.locator(`[data-nav-key="${place}"]`).click();

export const ringing = ({ page }: Person, caller: string) => page.getByRole('dialog', { name: new RegExp(caller) });

export const accept = (person: Person, caller: string) =>
  ringing(person, caller).getByRole('button', { name: 'Accept' }).click();

/** Puts the clock of a window forward. What it has begun to wait for still takes its time. */
export const letPass = ({ page }: Person, milliseconds: number) =>
  page.evaluate(passed => {
    const { now } = Date;
    Date.now = () => now() + passed;
  }, milliseconds);

/** From the first start on a new computer to where people sign in. */
export async function setUpComputer(person: Person): Promise<void> {
  for (const step of [2, 3, 4]) {
    await press(person, 'Continue');
    await person.page.getByText(`Step ${step} of 5`, { exact: true }).waitFor();
  }
  await press(person, 'I have an account');
}
