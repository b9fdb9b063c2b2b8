/*
 * Follows an application for the creator program from Ben's form to Dora's desk and back, through
 * a request for more, a second application and the approval. The two windows take turns, and each
 * waits for a sign of the other's step before it goes on. At the end Ben's studio has to survive a
 * restart, and Ada has to find him.
 */
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { publisher_thresholds } from '../backend/modules/creator/publisherProgram.ts';
import { user_follows } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/**
 * The seed needs these ids before any window exists. Cem is only a follower in the database, and
 * the window of Ben is called `applicant` because `ben` is taken here.
 */
const { ben, cem } = smallPeople;

/** One follower is enough here. */
const smallProgram = seed(({ db }) => {
  // Cem's follow brings Ben to exactly the one follower asked for, the same 1 that the studio
  // later shows under Audience.
  db(publisher_thresholds).insert({ followers: 1, members: 50 });
  db(user_follows).insert({ follower_id: cem.id, followed_id: ben.id });
});

/** Nobody has agreed yet how applicants read what they are asked for. */
const {
  ada,
  ben: applicant,
  dora: operator,
} = await journey({ people: ['ada', 'ben', 'dora'], seeds: [smallProgram], agreed: false });

const openLiveNow = ({ page }: Person) => page.locator('[data-nav-key="live"]').first().click();

test('somebody applies for the creator program, is asked for more, is approved, opens their studio, and others find them', async () => {
  const { page } = applicant;
  await openLiveNow(applicant);
  await page.getByRole('button', { name: /^Creator program/ }).click();
  await page.getByLabel('What would you like to show?').fill('Kettles, every Tuesday evening.');
  await page.getByRole('button', { name: 'Send application' }).click();
  // Makes sure that the application has arrived before the operator opens the list.
  await page.getByText('We’re reading your application').waitFor();

  const desk = operator.page;
  await desk.getByRole('button', { name: 'Operations center' }).click();
  await desk
    .getByRole('button', { name: /^Creators/ })
    .first()
    .click();
  await desk.getByRole('button', { name: 'Ben', exact: true }).click();
  await desk.getByRole('textbox', { name: 'Reason visible to applicant' }).fill('Which kettles?');
  await desk.getByRole('button', { name: 'Ask for more' }).click();
  await desk.getByRole('button', { name: 'Confirm and record' }).click();

  await page.getByText('Which kettles?').waitFor();
  const shows = page.getByLabel('What would you like to show?');
  // The first answer has to be back in the form, so that the applicant adds to it instead of
  // starting over.
  expect(await shows.inputValue()).toBe('Kettles, every Tuesday evening.');
  await shows.fill('Whistling kettles, every Tuesday evening.');
  await page.getByRole('button', { name: 'Send application' }).click();
  await page.getByText('We’re reading your application').waitFor();

  // The desk still shows what it loaded earlier, so it is refreshed and the application opened
  // again.
  await desk.getByRole('button', { name: /^Refresh/ }).click();
  await desk.getByRole('button', { name: 'Ben', exact: true }).click();
  // Waiting for the new wording makes the approval fall on the second application and not on the
  // first.
  await desk.getByText('Whistling kettles, every Tuesday evening.').waitFor();
  await desk.getByRole('button', { name: 'Approve', exact: true }).click();
  await desk.getByRole('button', { name: 'Confirm and record' }).click();
  await page.getByRole('button', { name: 'Open Creator Studio' }).click();
  // Reads `applicant.page` on every call, so it also works after the restart below.
  const followers = () => applicant.page.getByRole('region', { name: 'Audience' }).getByText('1', { exact: true });
  await followers().waitFor();

  await applicant.restart();
  await openLiveNow(applicant);
  await applicant.page.getByRole('button', { name: /^Creator Studio/ }).click();
  await followers().waitFor();

  await openLiveNow(ada);
  // Comes last, because a second follower would upset the checks for exactly 1 above.
  await ada.page.getByRole('button', { name: 'Follow Ben' }).click();
});
