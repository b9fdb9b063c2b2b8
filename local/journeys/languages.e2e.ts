import { expect, test } from 'vitest';
import { openSettings } from './account.ts';
import { journey } from './journey.ts';

const { ada } = await journey({ people: ['ada'] });
const { page } = ada;

const devTools = await page.context().newCDPSession(page);
const userAgent = await page.evaluate(() => navigator.userAgent);
await devTools.send('Emulation.setUserAgentOverride', { userAgent, acceptLanguage: 'ru-RU' });

const language = () => page.evaluate(() => document.documentElement.lang);

async function chooseGerman() {
  await openSettings(ada, 'Language & Region');
  await page.getByRole('radio', { name: 'Deutsch' }).click();
  await page.getByRole('heading', { name: 'Sprache & Region' }).waitFor();
  // Whoever chooses with the arrow keys goes on from here.
  expect(await page.getByRole('radio', { name: 'Deutsch' }).evaluate(one => one === document.activeElement)).toBe(true);
  await page.keyboard.press('Escape');
}

/** The texts of the page that look like this, those for screen readers included. */
const findTexts = (pattern: RegExp) =>
  page.evaluate(pattern => {
    const named = [...document.querySelectorAll('[aria-label], [placeholder], [title], [data-tooltip]')];
    const names = ['aria-label', 'placeholder', 'title', 'data-tooltip'];
    const texts = [
      // biome-ignore lint/performance/useDomNodeTextContent: only what people see, each text apart
      ...document.body.innerText.split('\n'),
      ...named.flatMap(element => names.map(name => element.getAttribute(name) ?? '')),
    ];
    return texts.filter(text => pattern.test(text));
  }, pattern);

const russian = /[а-яё]/i;
const rawKey = /^[a-z]\w*(\.\w+)+$/i;

test('texts that are late or lost leave the application in English, and come by themselves', async () => {
  // A language is one file.
  const file = /\/assets\/language-/;
  const inEnglish = page.getByRole('button', { name: 'Open communities' });
  const inRussian = page.getByRole('button', { name: 'Открыть сообщества' });
  const { promise: arrival, resolve: arrive } = Promise.withResolvers<void>();
  await page.route(file, route => arrival.then(() => route.continue()));
  await page.reload();
  await inEnglish.click();
  arrive();
  await inRussian.waitFor();

  await page.unroute(file);
  await page.route(file, route => route.abort());
  await page.reload();
  await inEnglish.waitFor();
  await page.unroute(file);
  await page.evaluate(() => dispatchEvent(new Event('focus')));
  await inRussian.waitFor();
});

test('a Russian system has a Russian application, until another language is chosen', async () => {
  await page.getByRole('button', { name: 'Открыть сообщества' }).click();
  await page
    .getByRole('button', { name: /Small world/ })
    .last()
    .click();
  await page.getByPlaceholder('Написать в #general').fill('Hello');
  expect([await language(), await findTexts(rawKey)]).toEqual(['ru', []]);

  const opened = await page.evaluate(() => performance.timeOrigin);
  await chooseGerman();
  await expect.poll(() => findTexts(russian)).toEqual([]);
  expect([await language(), await findTexts(rawKey)]).toEqual(['de', []]);
  expect(await page.getByRole('textbox', { name: 'Nachricht an #general' }).inputValue()).toBe('Hello');
  expect(await page.evaluate(() => performance.timeOrigin)).toBe(opened);
});
