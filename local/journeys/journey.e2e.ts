import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

test('each person has data of their own, which outlive a restart', async () => {
  await ada.page.evaluate(() => localStorage.setItem('note', 'mine'));
  await ada.restart();
  const notes = [ada, ben].map(({ page }) => page.evaluate(() => localStorage.getItem('note')));
  expect(await Promise.all(notes)).toEqual(['mine', null]);
});

test('the windows feel the trouble of the backend', async () => {
  const reach = () =>
    ben.page.evaluate(address => fetch(address).then(reply => reply.ok), `${backend.address}/rest/v1/`);
  expect(await reach()).toBe(true);
  const mend = await backend.trouble.outage();
  await expect(reach()).rejects.toThrow('Failed to fetch');
  await mend();
  expect(await reach()).toBe(true);
});
