import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { publisher_thresholds } from '../backend/modules/creator/publisherProgram.ts';
import { user_follows } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ben, cem } = smallPeople;

/** One follower is enough here. */
const smallProgram = seed(({ db }) => {
  db(publisher_thresholds).insert({ followers: 1, members: 50 });
  db(user_follows).insert({ follower_id: cem.id, followed_id: ben.id });
});

const { ada, ben: applicant, backend } = await journey({ people: ['ada', 'ben'], seeds: [smallProgram] });

const openLiveNow = ({ page }: Person) => page.locator('[data-nav-key="live"]').first().click();

test('somebody applies for the creator program, is approved, opens their dashboard, and others find them', async () => {
  const { page } = applicant;
  await openLiveNow(applicant);
  await page.getByRole('button', { name: /^Creator program/ }).click();
  await page.getByLabel('What would you like to show?').fill('Kettles, every Tuesday evening.');
  await page.getByRole('button', { name: 'Send application' }).click();
  await page.getByText('We’re reading your application').waitFor();

  const reviewer = await signInElsewhere(backend, 'dora');
  const { data } = await reviewer.rpc('list_publisher_application_reviews', {
    ...{ target_status: 'submitted', target_type: null, target_eligibility_filter: null, target_limit: 50 },
  });
  expect(data).toMatchObject([{ displayPublisherName: 'Ben' }]);
  await reviewer.rpc('review_publisher_application', {
    ...{ target_application_id: data[0].id, target_decision: 'approved' },
    ...{ target_reason: null, target_internal_notes: null },
  });
  await page.getByRole('button', { name: 'Check again' }).click();
  await page.getByRole('button', { name: 'Open dashboard' }).click();
  const followers = () => applicant.page.getByRole('region', { name: 'Followers' }).getByText('1', { exact: true });
  await followers().waitFor();

  await applicant.restart();
  await openLiveNow(applicant);
  await applicant.page.getByRole('button', { name: /^Your dashboard/ }).click();
  await followers().waitFor();

  await openLiveNow(ada);
  await ada.page.getByRole('button', { name: 'Follow Ben' }).click();
});
