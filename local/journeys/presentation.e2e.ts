import { test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { business_profiles } from '../backend/modules/business/businesses.ts';
import { addKettle } from '../backend/world/addKettle.ts';
import { small } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const newBusiness = seed(({ db }) => {
  addKettle(db);
  db(business_profiles).update({ organization_id: small.business }, { public_status: 'draft' });
});
/** Nobody has agreed yet that news of a decision say which business it is about. */
const { ada, cem, dora } = await journey({ people: ['ada', 'cem', 'dora'], seeds: [newBusiness], agreed: false });

const press = ({ page }: Person, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .first()
    .click();
const confirm = ({ page }: Person, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

test('a new business gets its page with a showcase that an operator has approved', async () => {
  await press(ada, 'Business');
  await press(ada, 'Showcase and setups');
  await press(ada, 'Add product');
  await ada.page.getByLabel('Headline').fill('It sings in the morning.');
  await press(ada, 'Save');
  await press(ada, 'Submit for review');
  await confirm(ada, 'Submit for review');
  await ada.page.getByText('In review').waitFor();

  await press(dora, 'Operations center');
  await press(dora, /^Profile reviews/);
  await press(dora, 'Small Kettles');
  await dora.page.getByText('It sings in the morning.').waitFor();
  await press(dora, 'Approve');
  await dora.page.getByLabel('Decision reason').fill('We like the kettle.');
  await press(dora, 'Confirm decision');
  await dora.page.getByText('No revisions are waiting for review.').waitFor();

  await ada.page.locator('.shell-bell').getByRole('button').click();
  await ada.page.getByText('Your showcase is approved. You can publish it now.').click();
  await ada.page.getByText('We like the kettle.').waitFor();
  await press(ada, 'Publish');
  await confirm(ada, 'Publish');
  await ada.page.getByRole('button', { name: 'View profile' }).waitFor();

  await cem.restart('zuvan://business/@small-kettles');
  const page = cem.page.getByRole('main', { name: 'Business profile of Small Kettles' });
  await page.getByText('It sings in the morning.').waitFor();
});
