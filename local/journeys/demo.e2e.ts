import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { buildDemo, demoFolder } from '../../tools/buildDemo.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { servePages } from '../shell/servePages.ts';
import { messageOf } from './conversation.ts';
import { describeWindows } from './describeWindows.ts';
import { arrive, control, dock, seatOf } from './meeting.ts';
import { openPerson } from './openPerson.ts';

await buildDemo();
const pages = await servePages({ folder: demoFolder });
const data = mkdtempSync(join(tmpdir(), 'demo-'));
const visitor = await openPerson('visitor', pages.address, data);
describeWindows([visitor]);
afterAll(async () => {
  await visitor.close();
  await pages.stop();
  rmSync(data, { recursive: true, force: true });
});

const { page } = visitor;
const button = (name: string | RegExp) => page.getByRole('button', { name });

test('somebody reads and writes in the demo, finds it again after a reload, and no request leaves the page', async () => {
  const strays: string[] = [];
  const note = (url: string) => url.startsWith(pages.address) || strays.push(url);
  page.context().on('response', response => response.fromServiceWorker() || note(response.url()));
  // What the reload breaks off was on its way to the page's own worker.
  const brokenOff = 'net::ERR_ABORTED';
  page.context().on('requestfailed', one => one.failure()?.errorText === brokenOff || note(one.url()));
  await button('Open direct messages').click();
  await button(/^Mira Kowalska .*oil notes/).click();
  await messageOf(visitor, 'the lid of the record player').waitFor();
  await page.getByRole('textbox', { name: /^Message / }).fill('Is it still silent?');
  await page.keyboard.press('Enter');
  await messageOf(visitor, 'Is it still silent?').waitFor();
  await page.reload();
  await messageOf(visitor, 'Is it still silent?').waitFor();
  expect(strays).toEqual([]);
});

test('the operations center and a business stand open, say that they are made up, and lead back', async () => {
  await button('Open root panel demo').click();
  await page.getByText('You run a made-up service.').waitFor();
  await button('Back home').click();
  await button('Open business profile demo').click();
  await page.getByText('This business is made up.').waitFor();
  await button('Back home').click();
  await button('Open root panel demo').waitFor();
});

test('a meeting can be entered, with a camera that only oneself sees, and left again', async () => {
  const [community, room] = [steadyId('community repairCafe'), steadyId('room Saturday planning')];
  await visitor.desktop.openUrl(`zuvan://meeting/${community}/room/${room}`);
  await arrive(visitor, true);
  await seatOf(visitor, 'Jonas').waitFor();
  await control(visitor, 'Mute microphone').click();
  await control(visitor, 'Unmute microphone').waitFor();
  await control(visitor, 'Turn camera off').waitFor();
  await control(visitor, 'Leave meeting').click();
  await dock(visitor).waitFor({ state: 'detached' });
});
