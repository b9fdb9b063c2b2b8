import type { Page } from 'playwright-core';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { direct_messages } from '../backend/modules/direct/conversations.ts';
import { openConversation } from '../backend/modules/direct/inbox.ts';
import { idOf } from '../backend/world/people.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import type { Person } from '../journeys/openPerson.ts';
import { firstPicture, type Measure, median, repeat } from './measure.ts';

declare const zuvanDesktop: DesktopBridge;

const messageCount = 200;
/** How soon somebody finds a line in a menu that has just appeared, in milliseconds. */
const quickReader = 700;

/** A conversation in a window of its own, beside an empty window of the same shell. */
export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const { id: author_id, name } = strangerAt(0);
  const conversationId = openConversation(backend.db, author_id, idOf('elif'));
  for (let count = messageCount; count > 0; count--) {
    const created_at = new Date(Date.now() - count * 60_000).toISOString();
    backend
      .db(direct_messages)
      .insert({ conversation_id: conversationId, author_id, body: `Word ${count}`, created_at });
  }
  const person = await openPerson();
  const { page } = person;
  await page.locator('[data-nav-key="dm"]').click();
  await page.locator('.direct-conversation').filter({ hasText: name }).first().click();
  await page.locator('.direct-message-list [data-message-id]').first().waitFor();
  const idle = await page.evaluate(countOwnCode);

  const askForChat = () =>
    page.evaluate(
      conversationId => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId }),
      conversationId,
    );
  const empty = await repeat(8, () => openEmpty(person));
  const chooseChat = () => page.getByRole('menuitem', { name: 'Open in its own window' }).click();
  const openChat = async (open: () => Promise<unknown>) => {
    const started = Date.now();
    await open();
    const chat = await person.small('chat');
    const shown = await chat.evaluate(waitForText, `Word 1`);
    await close(chat);
    return shown - started;
  };
  // The first one brings the code of all that come after it.
  await openChat(askForChat);
  const alone = await repeat(8, async () => {
    await page.locator('.direct-conversation').filter({ hasText: name }).first().click({ button: 'right' });
    await page.waitForTimeout(quickReader);
    return openChat(chooseChat);
  });
  await page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'home' }));
  const opened = await repeat(8, async () => {
    await waitForSpare(page);
    return openChat(askForChat);
  });
  await page.evaluate(() => zuvanDesktop.companion.returnToMain());

  await askForChat();
  const chat = await person.small('chat');
  await chat.evaluate(waitForText, 'Word 1');
  let count = 0;
  const behind = await repeat(10, async () => {
    const text = `Both see this ${++count}`;
    const both = Promise.all([page.evaluate(waitForText, text), chat.evaluate(waitForText, text)]);
    await page.getByRole('textbox', { name: `Message ${name}` }).fill(text);
    await page.keyboard.press('Enter');
    const [main, small] = await both;
    return Math.max(0, small - main);
  });
  await person.close();
  const floor = median(empty);
  return [
    { name: 'A chat opens from the home window', times: opened, floor, target: 1.2 * floor },
    { name: 'The first small window, a chat', times: alone, floor, target: 1.2 * floor },
    { name: 'A message is there as well', times: behind, floor: floors.frame, target: 2 * floors.frame },
    { name: 'Without small windows they load', unit: 'kB', times: [idle], floor: 0, target: 0 },
  ];
};

async function openEmpty({ desktop, page }: Person): Promise<number> {
  const started = Date.now();
  const found = page.context().waitForEvent('page');
  await desktop.evaluate(({ BrowserWindow }) => {
    void new BrowserWindow({ width: 460, height: 640 }).loadURL('data:text/html,Hello');
  });
  const empty = await found;
  await empty.waitForURL(/^data:/);
  const time = (await firstPicture(empty)) - started;
  await empty.close();
  return time;
}

/** The host prepares one more window while people use small ones. */
async function waitForSpare(page: Page): Promise<void> {
  const find = () =>
    page
      .context()
      .pages()
      .find(one => one.url().includes('spare=true'));
  while (!find()) await page.waitForTimeout(100);
  await find()?.waitForLoadState();
  await page.waitForTimeout(1_000);
}

async function close(page: Page): Promise<void> {
  const closed = page.waitForEvent('close');
  await page.evaluate(() => void zuvanDesktop.companion.closeCurrent());
  await closed;
}

/* These run in the page. */

const countOwnCode = () =>
  performance
    .getEntriesByType('resource')
    .filter(({ name }) => /\/(serveSmallWindows|lend[A-Z]\w+|CompanionApp)-/.test(name))
    .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).decodedBodySize / 1000, 0);

/** When the frame with this text was drawn. */
async function waitForText(text: string): Promise<number> {
  while (!document.querySelector('.direct-message-list')?.textContent?.includes(text)) {
    await new Promise(requestAnimationFrame);
  }
  return performance.timeOrigin + performance.now();
}
