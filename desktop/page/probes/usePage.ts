import { attributeOf } from './readPage.ts';

export const wait = (time: number): Promise<void> => new Promise(done => setTimeout(done, time));

export const find = <Kind extends Element = HTMLElement>(selector: string): Kind | null =>
  document.querySelector<Kind>(selector);

/** The first true answer, or undefined when none comes in time. */
export async function waitFor<Answer>(
  look: () => Answer,
  patience: number,
  pause = 200,
): Promise<Exclude<Answer, null | undefined | false> | undefined> {
  const end = performance.now() + patience;
  for (;;) {
    const answer = look();
    if (answer) return answer as Exclude<Answer, null | undefined | false>;
    if (performance.now() >= end) return undefined;
    await wait(pause);
  }
}

/** A pause that is long enough on a quiet machine. On a busy one the page may take this long until it shows what is due. */
export const longestDelay = 12_000;

export const schemaIsKnown = (patience: number) =>
  waitFor(() => !['CHECKING', null].includes(attributeOf('data-schema-compatibility')), patience, 100);

export const canBePressed = (element: Element | null | undefined): element is HTMLElement =>
  element instanceof HTMLElement && !element.hasAttribute('disabled') && element.ariaDisabled !== 'true';

/** Presses an element, or the first that a selector finds. Answers whether there was one that can be pressed. */
export function press(target: string | Element | null | undefined): boolean {
  const element = typeof target === 'string' ? find(target) : target;
  if (!canBePressed(element)) return false;
  element.click();
  return true;
}

/** Writes into a field so that the page takes it for typing. */
export function write(field: HTMLInputElement | HTMLTextAreaElement, text: string) {
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
  const lastValue = (field as { _valueTracker?: { setValue(value: string): void } })._valueTracker;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')?.set?.call(field, text);
  // The pages' framework only sees a change when it remembers another text.
  lastValue?.setValue('');
  for (const name of ['input', 'change']) field.dispatchEvent(new Event(name, { bubbles: true }));
}

/** Names stand there as well as addresses, so the field is no e-mail field. */
const identifier = '[data-auth-identifier], input[type="email"]';
export const identifierField = () => find<HTMLInputElement>(identifier);

/** Fills in the form of the sign-in and sends it as the Enter key does. Answers whether there was one to fill. */
export function submitSignIn(account: { email: string; password: string } | null | undefined): boolean {
  const name = identifierField();
  const password = find<HTMLInputElement>('input[type="password"]');
  const form = name?.closest('form');
  if (!account?.email || !account.password || !name || !password || !form) return false;
  write(name, account.email);
  write(password, account.password);
  form.requestSubmit();
  return true;
}
