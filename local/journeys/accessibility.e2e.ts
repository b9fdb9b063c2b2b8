import axe from 'axe-core';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { demoWorld } from '../backend/world/demoWorld.ts';
import { password } from '../backend/world/people.ts';
import { followRequests } from './askedTwice.ts';
import { goTo, press } from './evening.ts';
import { journey } from './journey.ts';
import { signIn } from './signIn.ts';

/** What the suite takes for a fault although it's none: the rule, where it speaks, and why nobody is kept out. */
const accepted: [rule: string, at: string, reason: string][] = [
  ['aria-hidden-focus', '[data-base-ui-focus-guard]', 'It sends the focus on as soon as it comes.'],
  ['region', '[role="menu"]', 'It lies above the page, and has the focus.'],
  ['link-in-text-block', '.chat-mention', 'It begins with an @, and has a ground of its own.'],
  ['label-content-name-mismatch', ':has(:not(svg, svg *))', 'It shows a whole card, or a number beside its word.'],
  ['label-content-name-mismatch', '[aria-pressed="true"]', 'It shows what is so, and is called what a press does.'],
  ['label-content-name-mismatch', ':disabled', 'Nobody can press it. Its name says why.'],
];

/** What is asked for again although nobody has done anything: a part of the request, and why. */
const askedAgain: [request: string, reason: string][] = [
  ['live_channel_chat_', 'Live news have begun: until then nobody has told what happened.'],
  ['/list_direct_', 'What was unread has been read.'],
  ['/direct_conversation_participants?', 'The same.'],
  ['/podcast_episode', 'Nobody is told of an episode that is gone, so whoever opens one has the list read again.'],
  ['/saved_audio_items?', 'The same.'],
  ['/user_settings?', 'What a computer keeps for an account is written over what the account has just then.'],
];

/** Mira streams, looks after a community, and runs the service. */
const { mira, backend } = await journey({ people: ['mira'], world: demoWorld });
const takeTwice = followRequests(mira.page, backend.address);
const main = mira.page.getByRole('main');
const dialog = mira.page.getByRole('dialog');
const messages = mira.page.locator('[data-message-id]');
const title = (name: string | RegExp) => main.getByRole('heading', { name, level: 1 });

const place = (key: string) => () => goTo(mira, key);
const button = (name: string | RegExp) => () => press(mira, name);
const link = (address: string) => () => mira.desktop.openUrl(`zuvan://${address}`);
const closeAnd = (go: () => Promise<unknown>) => () => mira.page.keyboard.press('Escape').then(go);

/** How she comes to each place from the one before, and what stands there once it has come. */
const places: [name: string, go: () => Promise<unknown>, shown: Locator][] = [
  ['Home', () => mira.page.reload().then(place('feed')), main.getByRole('article')],
  ['Messages', place('dm'), title('Messages').or(mira.page.locator('.direct-conversation'))],
  ['a conversation', button(/^Elif Kaya/), messages],
  ['Friends', place('friends'), title('Friends')],
  ['Events', place('events'), main.getByText('Soup and soldering')],
  ['an event', button(/Soup and soldering/), mira.page.getByRole('heading', { name: 'Soup and soldering' })],
  ['Discover', place('discover'), main.getByRole('heading', { name: 'Worth a look' })],
  ['Live Now', place('live'), main.getByRole('region', { name: 'Most watched' })],
  ['a stream', button(/Speedrun practice/), title(/Speedrun practice/)],
  ['Clips', place('clips'), main.getByRole('button', { name: 'Next clip' })],
  ['a recording', button(/^Watch the whole stream/), title(/./)],
  ['Radio', place('radio'), title('Live stations')],
  ['Podcasts', place('podcasts'), title('Episodes')],
  ['an episode', button('Rain on a borrowed tent'), main.getByRole('heading', { name: 'Rain on a borrowed tent' })],
  ['a business', link('business/@atolye-isik'), title(/^Atölye Işık/)],
  ['a profile', link('profile/elif'), title(/^Elif Kaya/)],
  ['her profile', place('profile'), title(/^Mira Kowalska/)],
  ['the studio', button('Creator Studio'), title('Overview')],
  ['her earnings', button('Earnings'), title('Earnings')],
  ['the communities', place('communities'), title('Communities')],
  ['a channel', button(/^Open Kelpwick/), messages],
  ['a menu', () => messages.last().click({ button: 'right' }), mira.page.getByRole('menu')],
  ['the management', closeAnd(button('Open community settings')), dialog],
  ['the settings', closeAnd(place('settings')), dialog],
  ['the operations center', closeAnd(place('operations')), title('Overview')],
  ['a desk', button(/^Appeals/), title('Appeals')],
];

/** What the suite finds on a page. The other theme differs in nothing but its colours. */
async function findFaults(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in globalThis))) await page.evaluate(axe.source);
  return page.evaluate(async accepted => {
    const suite = (globalThis as unknown as { axe: typeof axe }).axe;
    const { dataset } = document.documentElement;
    const { theme = 'light' } = dataset;
    const look = async (options: axe.RunOptions) => {
      const { violations } = await suite.run({ ...options, resultTypes: ['violations'], elementRef: true });
      return violations.flatMap(({ id, nodes }) =>
        nodes
          .filter(({ element }) => !accepted.some(([rule, at]) => rule === id && element?.matches(at)))
          .map(({ html, failureSummary }) => `${id}, ${dataset.theme}: ${html.slice(0, 200)} ${failureSummary}`),
      );
    };
    const faults = await look({});
    dataset.theme = theme === 'dark' ? 'light' : 'dark';
    for (const change of document.getAnimations()) if (change instanceof CSSTransition) change.finish();
    faults.push(...(await look({ runOnly: ['color-contrast'] })));
    dataset.theme = theme;
    return faults;
  }, accepted);
}

/** Goes to each place, and answers with what was twice asked of the backend there. */
async function visitAll(look?: (name: string) => Promise<void>): Promise<Map<string, string[]>> {
  const twice = new Map<string, string[]>();
  for (const [name, go, shown] of places) {
    await go();
    await shown.first().waitFor();
    await look?.(name);
    twice.set(
      name,
      takeTwice().filter(request => !askedAgain.some(([part]) => request.includes(part))),
    );
  }
  return twice;
}

let twice = new Map<string, string[]>();

test('nobody is kept out of a place by their eyes, their ears or their hands', async () => {
  const found: Record<string, string[]> = {};
  twice = await visitAll(async name => {
    const faults = await findFaults(mira.page);
    if (await mira.page.evaluate(() => document.activeElement === document.body)) faults.push('The focus is lost.');
    if (faults.length) found[name] = faults;
  });
  expect(found).toEqual({});
});

test('no place asks the backend the same thing twice whenever it opens', async () => {
  // What is looked at every few seconds, or read anew on live news, falls together with an opening now and then.
  for (let visit = 1; visit < 4 && [...twice.values()].some(requests => requests.length); visit++) {
    await signIn(mira.page, backend, { email: 'mira@corvela.test', password });
    const again = await visitAll();
    twice = new Map(
      [...twice].map(([name, requests]) => [name, requests.filter(one => again.get(name)?.includes(one))]),
    );
  }
  expect([...twice].filter(([, requests]) => requests.length)).toEqual([]);
});

test('nobody is kept out of the companion', async () => {
  await press(mira, 'Exit operations center');
  await press(mira, 'Switch to Corvela Companion');
  const companion = await mira.small('home');
  await companion.getByText('Mira Kowalska').waitFor();
  expect(await findFaults(companion)).toEqual([]);
});
