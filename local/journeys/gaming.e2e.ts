import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join as joinPath } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import { join, rooms, voiceRooms } from './voiceRoom.ts';

declare const zuvanDesktop: DesktopBridge;

/** As much of Windows as tells which programs run. Without a list it fails, as on a busy machine. */
const windows = mkdtempSync(joinPath(tmpdir(), 'windows-'));
const powerShell = joinPath(windows, 'System32/WindowsPowerShell/v1.0/powershell.exe');
mkdirSync(dirname(powerShell), { recursive: true });
writeFileSync(powerShell, '#!/bin/sh\necho >> "$SystemRoot/looks"\ncat "$SystemRoot/running"', { mode: 0o755 });
const run = (...programs: string[]) => writeFileSync(joinPath(windows, 'running'), programs.join('\r\n'));
const failToList = () => rmSync(joinPath(windows, 'running'));
afterAll(() => rmSync(windows, { recursive: true }));
run('explorer');

const { ben, backend } = await journey({
  people: ['ben'],
  channel: 'general',
  seeds: [voiceRooms],
  environment: { SHELL_PLATFORM: 'win32', SystemRoot: windows },
});
const ada = await signInElsewhere(backend, 'ada');

const overlays = async () =>
  (await ben.desktop.windows()).filter(({ title, visible }) => visible && title === 'Corvela Companion gaming').length;
const looks = () => readFileSync(joinPath(windows, 'looks')).length;
/** Until the host has looked again for games, and has had the time to act. */
const nextLook = async () => {
  const before = looks();
  await expect.poll(looks).toBeGreaterThan(before + 1);
};

test('the room comes with a game, goes with it, and stays away once it was closed', async () => {
  await join(ben, { ...rooms.hall, channelName: 'hall' });
  await ben.page.evaluate(() =>
    zuvanDesktop.companion.setPreferences({
      gamingAutoDetect: true,
      gamingAutoDetectionExplicit: true,
      gamingProcessNames: ['Lowtide.exe'],
      gamingNotificationPolicy: 'room-messages',
    }),
  );
  run('explorer', 'lowtide');
  const overlay = await ben.small('gaming');
  await overlay.getByRole('heading', { name: 'hall' }).waitFor();

  await sayElsewhere(ada, 'Left pier is flooded', { channel: rooms.hall.channelId });
  await overlay.getByText('Left pier is flooded').waitFor();
  await ben.desktop.pressShortcut('CommandOrControl+Shift+Y');
  await overlay.getByRole('textbox').fill('Over the roofs');
  await overlay.getByRole('textbox').press('Enter');
  const said = () =>
    backend
      .db(messages)
      .where({ channel_id: rooms.hall.channelId })
      .map(({ body }) => body);
  await expect.poll(said).toEqual(['Left pier is flooded', 'Over the roofs']);

  failToList();
  await nextLook();
  expect(await overlays()).toBe(1);
  run('explorer');
  await expect.poll(overlays).toBe(0);
  run('lowtide');
  await expect.poll(overlays).toBe(1);
  await (await ben.small('gaming')).getByRole('button', { name: 'Close window' }).click();
  await nextLook();
  expect(await overlays()).toBe(0);
  expect(said()).toHaveLength(2);
});
