/*
 * Checks what Ada sees of messages that Ben writes: links, the card of a linked page, and
 * translations. A small server in this process answers for the linked pages, and a seed holds the
 * translations, so both give known results. The server has to listen before `journey` starts,
 * since its port is handed over in the environment. All three tests write into the same channel
 * and read its newest message.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { known_translations } from '../backend/modules/chat/translation.ts';
import { small } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** Says of every page the same. The host asks it when the launch names it. */
const previews = createServer((_, reply) => {
  const page = {
    status: 'READY',
    finalUrl: 'https://paper.example/bikes',
    title: 'Bikes for all',
    domain: 'paper.example',
  };
  reply.writeHead(200, { 'content-type': 'application/json' }).end(JSON.stringify(page));
});
// Port 0 lets the system choose a free one. The number exists only once the server listens, so
// this has to finish before `environment` is put together.
await new Promise<void>(resolve => previews.listen(0, '127.0.0.1', resolve));
const environment = {
  ZUVAN_ISOLATED_LOCAL_BUILD: '1',
  ZUVAN_LOCAL_UNFURL_ORIGIN: `http://127.0.0.1:${(previews.address() as AddressInfo).port}`,
  ZUVAN_LOCAL_UNFURL_TOKEN: 'a'.repeat(64),
};
// An open server would otherwise go on listening after the tests.
afterAll(() => void previews.close());

/**
 * The bodies are exactly the two sentences that Ben writes and edits below. A changed wording
 * there needs the same change here.
 */
const translations = seed(({ db }) => {
  const turkish = { language: 'en', from_language: 'tr' };
  db(known_translations).insert({ ...turkish, body: 'Bisiklet kimde?', translated: 'Who has the bike?' });
  db(known_translations).insert({ ...turkish, body: 'Bisiklet nerede?', translated: 'Where is the bike?' });
});
const { ada, ben } = await journey({ people: ['ada', 'ben'], seeds: [translations], environment });

const field = ({ page }: Person) => page.locator('.composer-input-wrap textarea');
/**
 * Finds the last message anew at each use, so it moves on as soon as another arrives. Text awaited
 * in it therefore has to be in the latest message.
 */
const newest = ({ page }: Person) => page.locator('[data-message-id]').last();
async function write(person: Person, text: string): Promise<void> {
  await field(person).fill(text);
  await field(person).press('Enter');
}

test('a link says where it leads: one that deceives asks, one to a channel opens it here', async () => {
  await enterChannel(ada);
  await enterChannel(ben);
  // The visible text names one site and the target is another. The click has to lead to a warning
  // that names the real target.
  await write(ben, '[bank.example](https://thief.example/login)');
  await newest(ada).getByRole('button', { name: 'bank.example' }).click();
  const warning = ada.page.getByRole('alertdialog');
  await warning.getByText('thief.example').waitFor();
  await ada.page.keyboard.press('Escape');
  await warning.waitFor({ state: 'detached' });

  await write(ben, `Read zuvan://community/${small.community}/channel/${small.news}`);
  await newest(ada).getByRole('link', { name: 'zuvan://community' }).click();
  await ada.page.getByPlaceholder('Message #news').waitFor();
  // Covers both links: the first was refused with Escape, and the second opened a channel inside
  // the app, so nothing may have gone to the browser.
  expect(await ada.desktop.recorded('shell.openExternal')).toEqual([]);
  // Ada goes back, because the next tests look for Ben's messages in this channel.
  await enterChannel(ada);
});

test('the card of a page can be removed before its link is sent', async () => {
  const address = 'https://paper.example/bikes';
  await write(ben, address);
  const card = (person: Person) => newest(person).getByText('Bikes for all');
  await card(ada).waitFor();
  // The changed address makes the message differ from the one before, while the server still
  // answers with the same title.
  await field(ben).fill(`${address}?again`);
  await ben.page.getByRole('button', { name: 'Remove link preview' }).click();
  await field(ben).press('Enter');
  // Once `?again` is there, the newest message is the second one. Before that, the count could
  // have looked at the first, which does have a card.
  await newest(ben).getByText('?again').waitFor();
  expect(await card(ben).count()).toBe(0);
});

test('foreign words come in the reader’s language, and follow an edit', async () => {
  await write(ben, 'Bisiklet kimde?');
  await newest(ada).getByText('Bisiklet kimde?').waitFor();
  await ada.page.locator('[data-nav-key=settings]').click();
  await ada.page.locator('[data-settings-section="Language & Region"]').click();
  await ada.page.getByRole('switch', { name: 'Translate for me' }).click();
  await ada.page.keyboard.press('Escape');
  // The message was there before the switch was turned on, so messages already on screen have to
  // be translated too.
  await newest(ada).getByText('Who has the bike?').waitFor();
  await newest(ada).getByRole('button', { name: 'Show original' }).click();
  await newest(ada).getByText('Bisiklet kimde?').waitFor();

  await newest(ben).click({ button: 'right' });
  await ben.page.getByRole('menuitem', { name: 'Edit message' }).click();
  // Selecting everything first replaces the whole text, so that it matches the second seeded
  // sentence exactly.
  await ben.page.keyboard.press('ControlOrMeta+A');
  await ben.page.keyboard.type('Bisiklet nerede?');
  await ben.page.keyboard.press('Enter');
  // Ada had chosen the original of the old text, and the edited one still has to come translated.
  await newest(ada).getByText('Where is the bike?').waitFor();
});
