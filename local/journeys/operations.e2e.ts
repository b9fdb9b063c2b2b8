import { expect, test } from 'vitest';
import { currentTime } from '../backend/core/schema.ts';
import { operator_roles } from '../backend/modules/operator/operators.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

const { ben, dora, backend } = await journey({ people: ['ben', 'dora'] });

test('who runs the service finds its center in the window, until somebody takes their role away', async () => {
  const { page } = dora;
  const entry = page.getByRole('button', { name: 'Operations center' });
  await entry.click();
  await page.getByRole('button', { name: 'Roles & permissions' }).click();
  await page.getByRole('button', { name: 'Root owner' }).click();
  await page.getByRole('complementary', { name: 'Root owner' }).getByText('Dora').waitFor();
  await page.getByRole('button', { name: 'Exit operations center' }).click();

  await entry.click();
  await page.getByRole('button', { name: 'Roles & permissions' }).waitFor();
  backend.db(operator_roles).update({ user_id: smallPeople.dora.id }, { revoked_at: currentTime() });
  await page.getByText('You cannot access this center').waitFor({ timeout: 40_000 });
  await page.getByRole('button', { name: 'Exit' }).click();
  await entry.waitFor({ state: 'detached', timeout: 40_000 });
  expect(await ben.page.getByRole('button', { name: 'Operations center' }).count()).toBe(0);
});
