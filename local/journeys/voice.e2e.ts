import { expect, test } from 'vitest';
import { journey } from './journey.ts';
import { hear, inVoice, join, look, voiceHall } from './voiceRoom.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'], seeds: [voiceHall] });

test('two people hear each other, and only when they want to be heard', async () => {
  await Promise.all([join(ada), join(ben)]);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await inVoice(ada, voice => voice.setMuted(true));
  await expect.poll(() => hear(ben, 'ada')).toBe(0);
  await inVoice(ada, voice => voice.setMuted(false));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await inVoice(ada, voice => voice.leave());
  await expect.poll(async () => (await look(ben)).participants.map(({ name }) => name)).toEqual(['Ben']);
});
