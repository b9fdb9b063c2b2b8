import { setTimeout as pass } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { isFullLength } from './isFullLength.ts';
import { journey } from './journey.ts';
import { hear, inVoice, join, look, voiceRooms, watchScreen } from './voiceRoom.ts';

// With credentials of five minutes the application asks for the next one after a quarter of a minute.
const { ada, ben, backend, mediaServer } = await journey({
  people: ['ada', 'ben'],
  seeds: [voiceRooms],
  tokenLifetime: 300,
});

const countAdmissions = () => backend.countRequests('livekit-token');
const status = async (person: typeof ada) => (await look(person)).status;
const areThere = () => expect.poll(() => Promise.all([status(ada), status(ben)])).toEqual(['connected', 'connected']);

test('nobody notices that the credential of a call is replaced', async () => {
  await Promise.all([join(ada), join(ben)]);
  await inVoice(ada, voice => voice.setMuted(true));
  expect(await inVoice(ada, voice => voice.startScreenShare('screen:0:0', '720p'))).toMatchObject({ ok: true });
  await expect.poll(() => watchScreen(ben)).toBeGreaterThan(0);
  const before = countAdmissions();
  await expect.poll(countAdmissions).toBeGreaterThanOrEqual(before + 2);
  await areThere();
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await expect.poll(() => watchScreen(ben)).toBeGreaterThan(0);
  expect(await hear(ben, 'ada')).toBe(0);
  expect(await look(ada)).toMatchObject({
    screenSharing: true,
    error: null,
    participants: [{ name: 'Ada' }, { name: 'Ben' }],
  });
});

test('after a lost connection people are back by themselves, with the screen that one of them shares', async () => {
  await inVoice(ada, voice => voice.setMuted(false));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  const mend = mediaServer.interrupt();
  // After a longer time the server has forgotten them, and all that they sent has to be sent anew.
  await (isFullLength ? expect.poll(() => status(ada)).toBe('reconnecting') : pass(5000));
  mend();
  await expect.poll(() => watchScreen(ben), { timeout: 90_000 }).toBeGreaterThan(0);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await areThere();
  expect(await look(ada)).toMatchObject({ screenSharing: true, error: null });
});
