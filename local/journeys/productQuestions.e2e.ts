import { test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { organization_members } from '../backend/modules/business/teams.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { workshop } from '../backend/world/products.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** Ada speaks for the workshop. */
const ownWorkshop = seed(({ db }) => {
  addWorkshop(db);
  const { organization_id } = workshop;
  db(organization_members).insert({ organization_id, user_id: smallPeople.ada.id, role: 'organization_owner' });
});
/** Nobody has agreed yet how questions about a product are read. */
const { ada, ben } = await journey({
  people: ['ada', 'ben'],
  channel: 'general',
  seeds: [ownWorkshop],
  agreed: false,
});

const lamp = ({ page }: Person) => page.getByRole('main', { name: /Fener/ });
const press = (person: Person, name: string) => lamp(person).getByRole('button', { name, exact: true }).click();
const open = (person: Person) => person.page.getByRole('link', { name: /fener/ }).click();

async function publish(person: Person, text: string) {
  await lamp(person).getByRole('textbox').fill(text);
  await lamp(person).getByRole('checkbox').click();
  await press(person, 'Publish');
}

test('Ben asks about a lamp, Ada answers for its business, and he reads it where he is', async () => {
  await say(ada, 'https://corvela.example/business/@atolye-isik/products/fener');
  await open(ben);
  await press(ben, 'Ask a question');
  await publish(ben, 'Does it dimm?');
  await lamp(ben).getByText('Does it dimm?').waitFor();

  await ada.page.locator('.shell-bell').getByRole('button').click();
  await ada.page.getByText(/^Asks about/).click();
  await ada.page.getByRole('region', { name: 'Product questions' }).getByText('Does it dimm?').waitFor();
  await enterChannel(ada, 'general');
  await open(ada);
  await lamp(ada).getByText('Does it dimm?').waitFor();
  await press(ada, 'Reply');
  await press(ada, 'Reply as business');
  await publish(ada, 'With the dimmer');
  await lamp(ben).getByText('With the dimmer').waitFor({ timeout: 40_000 });
});

test('after a restart Ben mends his question, and takes it back: the answer keeps its place', async () => {
  await ben.restart();
  await enterChannel(ben, 'general');
  await open(ben);
  await lamp(ben).getByText('Does it dimm?').hover();
  await press(ben, 'Edit');
  await publish(ben, 'Does it dim?');
  await lamp(ben).getByText('edited').waitFor();
  await press(ben, 'Delete');
  await ben.page.getByRole('button', { name: 'Confirm deletion' }).click();
  await lamp(ben).getByText('This entry was deleted by its author.').waitFor();
  await press(ben, 'Open answers 1');
  await lamp(ben).getByText('With the dimmer').waitFor();
});
