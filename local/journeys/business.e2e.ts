import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { enterChannel, messageOf, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const link = 'https://corvela.example/business/@atolye-isik';
const workshopIsThere = seed(({ db }) => addWorkshop(db));
const { ada, ben } = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [workshopIsThere] });

const pageOf = ({ page }: Person) => page.getByRole('main', { name: 'Business profile of Atölye Işık' });

async function follow(person: Person) {
  await messageOf(person, link).getByRole('link').last().click();
  await pageOf(person).getByRole('button', { name: 'Follow business' }).click();
  await pageOf(person).getByRole('button', { name: 'Unfollow business' }).waitFor();
}

test('a business goes from hand to hand by its link, and whoever follows it still does after a restart', async () => {
  await say(ada, link);
  await follow(ada);
  await pageOf(ada).getByRole('button', { name: 'Share profile' }).click();
  await ada.page.getByRole('button', { name: 'Copy link' }).click();
  await ada.page.getByText('Profile link copied.').waitFor();
  expect(await ada.page.evaluate(() => window.zuvanDesktop!.clipboard!.readText())).toMatchObject({ text: link });

  await follow(ben);
  await pageOf(ben).getByText('2 followers').waitFor();
  await pageOf(ben).getByRole('button', { name: 'Back' }).click();
  await messageOf(ben, link).waitFor();

  await ada.restart();
  await enterChannel(ada);
  await messageOf(ada, link).getByRole('link').last().click();
  await pageOf(ada).getByRole('button', { name: 'Unfollow business' }).waitFor();
});
