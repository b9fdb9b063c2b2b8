import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { loadModules } from '../backend/core/loadModules.ts';
import { startBackend } from '../backend/core/startBackend.ts';
import { business_profiles } from '../backend/modules/business/businesses.ts';
import {
  channels,
  communities,
  community_permission_overrides,
  roles,
} from '../backend/modules/communities/communities.ts';
import { demoWorld } from '../backend/world/demoWorld.ts';
import { password } from '../backend/world/people.ts';
import { startMediaServer } from '../sfu/startMediaServer.ts';
import { servePages } from '../shell/servePages.ts';
import { signInByHand } from './account.ts';
import { chooseForMessage, messageOf, read, say } from './conversation.ts';
import { describeWindows } from './describeWindows.ts';
import { goLive } from './goLive.ts';
import { arrive, pressControl } from './meeting.ts';
import { openPerson, type Person } from './openPerson.ts';
import { openMail, register, setUpAccount } from './register.ts';
import { signIn } from './signIn.ts';
import { look as lookAtRoom } from './voiceRoom.ts';

/**
 * Everything that the local backend offers beyond what was agreed with the hosted one is missing here. Whoever adds
 * something that the application can't do without finds it out in these tests.
 */
const modules = [...(await loadModules('local/backend/modules')), demoWorld];
const mediaServer = await startMediaServer();
const backend = await startBackend({ modules, agreed: true, mediaServer });
limitKelpwick();
const pages = await servePages({ backend: backend.address, mediaServer: mediaServer.url });
const data = mkdtempSync(join(tmpdir(), 'journey-'));
const open = async (name: string) => {
  const person = await openPerson(name, pages.address, join(data, name));
  await signIn(person.page, backend, { email: `${name}@corvela.test`, password });
  return person;
};
/** Elif has a workshop, Mira streams and runs the service. */
const [elif, mira] = await Promise.all([open('elif'), open('mira')]);
describeWindows([elif, mira]);
afterAll(async () => {
  await Promise.all([elif.close(), mira.close()]);
  await pages.stop();
  await backend.stop();
  await mediaServer.stop();
  rmSync(data, { recursive: true, force: true });
});

/** In Kelpwick members write in the tavern alone. */
function limitKelpwick(): void {
  const { id: community_id } = backend.db(communities).find({ name: 'Kelpwick' })!;
  const tavern = backend.db(channels).find({ community_id, name: 'tavern' })!;
  for (const { id: role_id, permissions } of backend.db(roles).where({ community_id })) {
    if (!['Member', 'Harbour pilot'].includes(backend.db(roles).need(role_id).name)) continue;
    backend.db(roles).update({ id: role_id }, { permissions: { ...permissions, sendMessages: false } });
    const rule = { community_id, scope_id: tavern.id, role_id, permission_key: 'sendMessages' };
    backend.db(community_permission_overrides).insert({ ...rule, effect: 'allow' });
  }
}

/** What stands where something failed, or where a whole piece waits for a backend that offers more. */
const trouble = [
  '.ui-state-card[data-surface-state="error"]',
  '.ui-state-card:has-text("This isn’t available here yet.")',
  '.ui-notice[data-tone="danger"]',
  // Whoever waits at a door is announced as well.
  '[role="alert"]:not(.meetings-waiting *)',
];

/** Waits until all that belongs here has come, and finds what failed. */
async function look({ page }: Person, place: string): Promise<void> {
  // A place that lies below another one goes on reading when somebody comes back to it.
  await page.waitForFunction(() => {
    const awaited = document.querySelectorAll('main .ui-placeholder, [role="dialog"] .ui-placeholder');
    return !Array.from(awaited).some(one => one.checkVisibility());
  });
  const found = page.locator(trouble.join()).filter({ visible: true, hasText: /\S/ });
  // Nobody has agreed yet by which names a wallet, invoices and the entries of a discussion are read.
  const isOpen = /^(Invoices|Subscriptions & Kivo)/.test(place);
  const readTexts = async () => {
    const texts = await found.evaluateAll(all =>
      all.flatMap(one => (one.closest('.business-discussion') ? [] : [one.textContent])),
    );
    return texts.filter(text => !(isOpen && text === 'This isn’t available here yet.'));
  };
  // What the last place showed stays until this one is drawn.
  await vi.waitFor(async () => expect(await readTexts(), place).toEqual([]), { timeout: 10_000 });
}

const press = ({ page }: Person, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .first()
    .click();

async function visit(person: Person, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) {
    await press(person, name);
    await look(person, String(name));
  }
}

/** All that a list beside the open place leads to. More may come into it meanwhile. */
async function visitAll(person: Person, list: string): Promise<void> {
  const entries = person.page.getByRole('navigation', { name: list }).getByRole('button');
  await entries.first().waitFor();
  const visited = new Set<string>();
  while (true) {
    // How much waits there stands below the name.
    const names = (await entries.allInnerTexts()).map(text => text.split('\n')[0]!);
    const next = names.findIndex(name => !visited.has(name));
    if (next < 0) return;
    visited.add(names[next]!);
    await entries.nth(next).click();
    await look(person, names[next]!);
  }
}

test('Elif calls Mira and their group, sits down in a meeting, and sees a product', async () => {
  const { page } = elif;
  const openMessages = async (person: Person) => {
    await person.page.locator('[data-nav-key="dm"]').click();
    // Until then the home screen names the same people.
    await person.page.getByRole('heading', { name: 'Messages', exact: true }).waitFor();
  };
  await openMessages(elif);
  await visit(elif, /^Mira Kowalska /, 'Voice call');
  const card = mira.page.getByRole('dialog', { name: /Elif Kaya/ });
  await card.getByRole('button', { name: 'Accept' }).click();
  await mira.page.getByRole('button', { name: 'End call' }).first().waitFor();
  await Promise.all([look(elif, 'a call'), look(mira, 'a call')]);
  await press(elif, 'End call');
  await mira.page.getByLabel(/^(Direct call|Active call with .+)$/).waitFor({ state: 'detached' });

  // Nobody has agreed yet how a group is rung, so the others see that somebody is there.
  await visit(elif, /^Saturday workshop/, 'Voice call');
  await openMessages(mira);
  await visit(mira, /^Saturday workshop/, 'Join call');
  await expect.poll(async () => (await lookAtRoom(elif)).participants.length).toBe(2);
  for (const person of [elif, mira]) await press(person, 'Leave call');

  await page.locator('[data-nav-key="communities"]').click();
  await visit(elif, /^Open Lindenau Repair Café/, /^Saturday planning/, 'Join meeting');
  await arrive(elif);
  await look(elif, 'a meeting');
  await pressControl(elif, 'Leave meeting');

  await elif.desktop.openUrl('zuvan://business/@atolye-isik/products/fener');
  const picture = page.getByRole('main').locator('img').first();
  await expect.poll(() => picture.evaluate((one: HTMLImageElement) => one.naturalWidth)).toBeGreaterThan(0);
  await look(elif, 'a public product');
});

test('Elif goes live and shows others the recording', async () => {
  const { page } = elif;
  await goLive(elif, 'Stars over the bench');
  await look(elif, 'an own stream');
  await press(elif, 'Record');
  await mira.page.locator('[data-nav-key="live"]').click();
  await press(mira, /Stars over the bench/);
  await mira.page.getByLabel('Live stream: Stars over the bench').waitFor();
  await mira.page.getByText('Being recorded').first().waitFor();
  await look(mira, 'a stream');
  await press(elif, 'End stream');
  await page.getByRole('alertdialog').getByRole('button', { name: 'End stream' }).click();
  await page.getByRole('main').getByText('This stream is over').waitFor();

  const openRecordings = async ({ desktop, page }: Person) => {
    await desktop.openUrl('zuvan://profile/elif');
    await page.getByRole('tab', { name: 'Clips and broadcasts' }).click();
  };
  await openRecordings(elif);
  await press(elif, '1 recording that only you see');
  await press(elif, 'Add to profile');
  await page.getByRole('menuitem', { name: 'Everyone' }).click();
  await page.getByRole('button', { name: 'Take Stars over the bench off your profile' }).waitFor();
  await page.keyboard.press('Escape');
  // It stands there as soon as it is prepared.
  await page.getByRole('button', { name: 'Watch Stars over the bench' }).waitFor();
  await openRecordings(mira);
  await press(mira, 'Watch Stars over the bench');
  await look(mira, 'a recording');
});

const openCommunity = async (person: Person, name: string) => {
  await person.page.locator('[data-nav-key="communities"]').click();
  await press(person, new RegExp(`^Open ${name}`));
};
const channel = ({ page }: Person, name: string, isUnread = false) => {
  const marked = page.locator('[aria-description*="Unread"]');
  const entries = page.getByRole('button', { name, exact: true });
  return isUnread ? entries.and(marked) : entries.and(page.locator(':not([aria-description*="Unread"])'));
};

test('Elif has read what she has read, pins a message, writes where she may, and finds answers and people', async () => {
  await openCommunity(mira, 'Lindenau Repair Café');
  await press(mira, 'introductions');
  await say(mira, 'I bring a kettle');
  await openCommunity(elif, 'Lindenau Repair Café');
  await channel(elif, 'introductions', true).click();
  await read(elif, 'I bring a kettle');
  await channel(elif, 'introductions').waitFor();
  await press(elif, 'on-the-bench');
  await elif.page.getByRole('button', { name: /4 replies/ }).click();
  await look(elif, 'a thread');

  await press(elif, 'introductions');
  await chooseForMessage(elif, 'I bring a kettle', 'Pin message');
  const pinned = ({ page }: Person) => page.getByRole('button', { name: 'Pinned I bring a kettle' });
  await pinned(mira).waitFor();

  await elif.restart();
  await openCommunity(elif, 'Lindenau Repair Café');
  await channel(elif, 'introductions').click();
  await pinned(elif).waitFor();
  await press(elif, 'Unpin message');
  await elif.page.getByRole('alertdialog').getByRole('button', { name: 'Unpin message' }).click();
  for (const person of [elif, mira]) await pinned(person).waitFor({ state: 'detached' });

  await openCommunity(elif, 'Kelpwick');
  await press(elif, 'next-stop');
  await elif.page.getByText('You can read here, but not write.').waitFor();
  await press(elif, 'tavern');
  await say(elif, 'Who has the lamp?');
  await messageOf(elif, 'Who has the lamp?').getByText('Delivered').waitFor();

  await elif.desktop.openUrl('zuvan://profile/mira.k');
  await elif.page.getByRole('main').getByRole('heading', { name: 'Mira Kowalska' }).waitFor();
  await look(elif, 'a person');
});

test('Elif sees at the door of a meeting that Mira waits to be let in', async () => {
  for (const person of [mira, elif]) await openCommunity(person, 'Lindenau Repair Café');
  await visit(mira, /^Ask a repairer/, 'Join meeting', 'Ask to join');
  await visit(elif, /^Ask a repairer/);
  await elif.page.getByRole('main').getByText('Mira Kowalska').waitFor();
  await press(elif, 'Admit');
  await pressControl(mira, 'Leave meeting');
});

test('Elif reads that nobody can be silenced in a room yet', async () => {
  for (const person of [elif, mira]) {
    await openCommunity(person, 'Lindenau Repair Café');
    await press(person, /^Quiet corner/);
    await person.page.getByRole('main').getByRole('button', { name: 'Join room' }).first().click();
  }
  await elif.page.getByRole('main').getByRole('button', { name: 'Options for Mira Kowalska' }).click();
  await elif.page.getByRole('menuitem', { name: 'Mute Mira Kowalska' }).click();
  await elif.page.getByText('This isn’t available here yet.').waitFor();
  for (const person of [mira, elif]) await press(person, 'Leave voice room');
});

test('Elif is told what can’t be changed of an event, and saves her business after a colleague did', async () => {
  const { page } = elif;
  await page.locator('[data-nav-key="events"]').click();
  await press(elif, /Soup and soldering/);
  await page.getByRole('region', { name: 'Manage event' }).getByRole('button', { name: 'Edit' }).click();
  const dialog = page.getByRole('dialog', { name: 'Edit event' });
  await dialog.getByRole('textbox', { name: 'Capacity' }).fill('12');
  await dialog.getByRole('button', { name: 'Save changes' }).click();
  await dialog.getByText('How many people fit can’t be changed here yet. Everything else is saved.').waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();

  await page.locator('[data-nav-key="business"]').click();
  await page.getByRole('navigation', { name: 'Business workspace' }).getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('textbox', { name: 'About' }).fill('Lamps, and nothing but lamps.');
  const { organization_id, revision } = backend.db(business_profiles).find({ slug: 'atolye-isik' })!;
  backend.db(business_profiles).update({ organization_id }, { industry: 'Lamps', revision: revision + 1 });
  await press(elif, 'Save');
  await page.getByText('Settings changed elsewhere. Look through them, then save again.').waitFor();
  await expect.poll(() => page.getByRole('textbox', { name: 'Category' }).inputValue()).toBe('Lamps');
  await press(elif, 'Save');
  await page.getByText('Settings saved.').waitFor();
});

test.concurrent('Elif finds every place, talks to the others, and looks after her workshop', async () => {
  const { page } = elif;
  const places = page.locator('.shell-sidebar [data-nav-key]:not([data-nav-key="settings"])');
  await places.first().waitFor();
  for (const key of await places.evaluateAll(all => all.map(place => place.getAttribute('data-nav-key')))) {
    await page.locator(`[data-nav-key="${key}"]`).click();
    await look(elif, String(key));
  }

  await page.locator('[data-nav-key="communities"]').click();
  await visit(elif, /^Open Lindenau Repair Café/, 'on-the-bench');
  await say(elif, 'Is the kettle still here?');
  await read(elif, 'Is the kettle still here?');
  await page.locator('[data-nav-key="dm"]').click();
  await visit(elif, /Saturday workshop/);
  await page.getByRole('textbox', { name: 'Message', exact: true }).fill('I bring the tea');
  await page.keyboard.press('Enter');
  await page.getByRole('main').getByText('I bring the tea').first().waitFor();
  await page.locator('[data-nav-key="events"]').click();
  await visit(elif, "I'm going");

  await page.locator('[data-nav-key="business"]').click();
  // Each of the two comes by itself, and the first leads away.
  for (const name of ['View profile', 'Overview']) await page.getByRole('button', { name, exact: true }).waitFor();
  await visitAll(elif, 'Business workspace');
  await page.getByRole('main').getByText('Desk lamp “Fener”').first().click();
  await look(elif, 'a product');

  await press(elif, 'Open user settings');
  await visitAll(elif, 'Settings');
});

test.concurrent('Mira decides about an objection, speaks in her stream, and finds all of her studio', async () => {
  const { page } = mira;
  await press(mira, 'Operations center');
  await visitAll(mira, 'Operations navigation');
  await visit(mira, /^Appeals/, 'The machine shouted first.');
  await press(mira, 'Accept');
  await page.getByRole('dialog').getByRole('textbox').fill('Nobody heard it');
  await press(mira, 'Confirm decision');
  await page.getByRole('button', { name: 'The machine shouted first.' }).waitFor({ state: 'detached' });
  await visit(mira, 'Exit operations center');

  await page.locator('[data-nav-key="live"]').click();
  await visit(mira, 'Your stream');
  await page.getByPlaceholder('Say something…').fill('Now the reeds');
  await page.keyboard.press('Enter');
  await page.getByRole('complementary').getByText('Now the reeds').waitFor();

  await press(mira, 'Open user settings');
  await visit(mira, 'Applications', /^View application/, 'Planned streams', 'Gifts', 'Earnings', 'Your channel');
});

test.concurrent('Nora registers, comes back before she has confirmed her address, goes through the first setup, and stands in the workspace', async () => {
  const nora = await openPerson('nora', pages.address, join(data, 'nora'));
  const email = 'nora@example.com';
  await register(nora, { fullName: 'Nora Vik', username: 'nora.vik', email, password: 'correct horse' });
  const anotherMail = () => nora.page.getByRole('button', { name: 'Resend confirmation email' });
  await anotherMail().waitFor();
  await nora.restart();
  await signInByHand(nora, email, 'correct horse');
  await anotherMail().waitFor();
  await openMail(nora, backend, email, 'Confirm your email address');
  await setUpAccount(nora, 'Look around first');
  await nora.page.locator('[data-nav-key="communities"]').click();
  await look(nora, 'communities');
  await nora.close();
});
