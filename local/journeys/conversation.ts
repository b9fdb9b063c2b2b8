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

/** What the window shows of the channel, from its end back to the given text. */
export const readBackTo = ({ page }: Person, first: string) =>
  page.locator('section:has(> div > .message-list)').evaluate(async (view, first) => {
    const end = performance.now() + 30_000;
    const textOf = (row: Element) => row.querySelector('p')?.textContent;
    view.scrollTop = view.scrollHeight;
    await new Promise(requestAnimationFrame);
    let row = Array.from(view.querySelectorAll('.ui-virtual-row')).at(-1)!;
    const texts = [textOf(row)];
    while (texts[0] !== first && performance.now() < end) {
      const before = row.previousElementSibling;
      if (before?.matches('.ui-virtual-row')) {
        row = before;
        texts.unshift(textOf(row));
      } else {
        // Only the rows around the view exist.
        row.scrollIntoView({ block: 'end' });
        await new Promise(requestAnimationFrame);
      }
    }
    return texts;
  }, first);
