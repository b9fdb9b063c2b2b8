import { expect, test } from 'vitest';
import { createPageMailbox } from './pageMailbox.ts';

function openMailbox() {
  const page = { state: 'loading' as 'loading' | 'ready' | 'elsewhere', heard: [] as unknown[] };
  const mailbox = createPageMailbox({ state: () => page.state, push: (_name, value) => page.heard.push(value) });
  const link = (url: string) => mailbox.deliver('deepLinkOpen', url);
  return { page, link, flush: mailbox.flush };
}

test('links wait for the page, the newest sixteen, each once', () => {
  const { page, link, flush } = openMailbox();
  const links = Array.from({ length: 17 }, (_, index) => `zuvan://invite/${index}`);
  for (const each of [...links, ...links.slice(-3)]) link(each);
  flush();
  expect(page.heard).toEqual([]);
  page.state = 'ready';
  flush();
  flush();
  expect(page.heard).toEqual(links.slice(1));
});

test('a page that is there hears at once, one that shows something else never', () => {
  const { page, link, flush } = openMailbox();
  page.state = 'ready';
  link('zuvan://invite/a');
  page.state = 'elsewhere';
  link('zuvan://invite/b');
  page.state = 'ready';
  flush();
  expect(page.heard).toEqual(['zuvan://invite/a']);
});
