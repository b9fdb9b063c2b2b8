import { expect, test } from 'vitest';
import { journey } from './journey.ts';
import { hear, inVoice, join, look, voiceRooms } from './voiceRoom.ts';

// With credentials of five minutes the application asks for the next one after a quarter of a minute.
const { ada, ben, backend, mediaServer } = await journey({
  people: ['ada', 'ben'],
  seeds: [voiceRooms],
  tokenLifetime: 300,
});

const countAdmissions = () => backend.countRequests('livekit-token');
const status = async (person: typeof ada) => (await look(person)).status;

test('nobody notices that the credential of a call is replaced', async () => {
  await Promise.all([join(ada), join(ben)]);
  await inVoice(ada, voice => voice.setMuted(true));
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  const before = countAdmissions();
  await expect.poll(countAdmissions).toBeGreaterThanOrEqual(before + 2);
  await expect.poll(() => Promise.all([status(ada), status(ben)])).toEqual(['connected', 'connected']);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  expect(await hear(ben, 'ada')).toBe(0);
  expect((await look(ada)).participants.map(({ name }) => name)).toEqual(['Ada', 'Ben']);
});

test('after a lost connection people are back by themselves', async () => {
  await inVoice(ada, voice => voice.setMuted(false));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  const mend = mediaServer.interrupt();
  await expect.poll(() => status(ada)).toBe('reconnecting');
  mend();
  await expect.poll(() => Promise.all([status(ada), status(ben)])).toEqual(['connected', 'connected']);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
});
