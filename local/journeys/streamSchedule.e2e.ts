import { test } from 'vitest';
import { openCard } from './community.ts';
import { enterChannel } from './conversation.ts';
import { journey } from './journey.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'], channel: 'general' });

const planned = (person: typeof ada) => person.page.getByRole('listitem').filter({ hasText: 'Kettles' });

test('whoever plans a stream is found there, and others are reminded and hear of what they chose', async () => {
  await ada.page.locator('[data-nav-key="profile"]').first().click();
  await ada.page.getByRole('tab', { name: 'Schedule' }).click();
  await ada.page.getByRole('button', { name: 'Plan stream' }).click();
  await ada.page.getByRole('textbox', { name: 'Title' }).fill('Kettles');
  await ada.page.getByRole('button', { name: 'Publish schedule' }).click();
  await planned(ada).waitFor();

  await enterChannel(ben);
  await (await openCard(ben, 'Ada')).getByRole('button', { name: 'View profile' }).click();
  await planned(ben).getByRole('button', { name: 'Remind me' }).click();
  await ben.page.getByRole('group', { name: 'Profile actions' }).getByRole('button', { name: 'Follow' }).click();
  await ben.page.getByRole('button', { name: 'Stream notification preference' }).click();
  await ben.page.getByRole('menuitemradio', { name: 'Planned streams' }).click();

  await ben.restart();
  await ben.page
    .getByRole('navigation')
    .getByRole('button', { name: /^Live Now/ })
    .first()
    .click();
  await ben.page.getByRole('button', { name: /Kettles.*Ada/ }).click();
  await planned(ben).getByRole('button', { name: 'Reminder on', pressed: true }).waitFor();
  await ben.page.getByRole('button', { name: 'Stream notification preference' }).click();
  await ben.page.getByRole('menuitemradio', { name: 'Planned streams', checked: true }).waitFor();
  await ben.page.keyboard.press('Escape');
});

test('what changes about a plan shows at once to whoever looks at it', async () => {
  await planned(ada).getByRole('button', { name: 'Edit' }).click();
  await ada.page.getByRole('textbox', { name: 'Title' }).fill('Kettles and pots');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();
  await planned(ben).getByText('Kettles and pots').waitFor();
  await planned(ada).getByRole('button', { name: 'Options for Kettles and pots' }).click();
  await ada.page.getByRole('menuitem', { name: 'Cancel stream' }).click();
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Cancel stream' }).click();
  for (const person of [ada, ben]) await planned(person).waitFor({ state: 'detached' });
});
