import { expect, test } from 'vitest';
import { small } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

const { ada } = await journey({ people: ['ada'] });
const openPlace = () => ada.page.locator('[aria-current="page"]').evaluateAll(all => all.map(one => one.ariaLabel));

test('a link that starts the application leads into its community, once the person is in', async () => {
  await ada.page.getByRole('button', { name: 'Open Small world' }).waitFor();
  await ada.restart(`zuvan://community/${small.community}/channel/${small.general}`);
  await expect.poll(openPlace).toContain('Open Small world');
});
