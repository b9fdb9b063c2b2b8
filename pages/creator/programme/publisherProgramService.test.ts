/*
 * Runs the program's service against a sample backend with a few people in it, and the record
 * readers against plain objects. Thresholds and follows are set before each test so that Ben
 * qualifies by his followers, Ada by her community and Cem by neither. The long test follows one
 * application from the first sending to a ban, and each of its steps relies on what the step
 * before has left in the backend.
 */
import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { failure } from '#core/values/serviceResult.ts';
import { account_restrictions } from '#local/backend/modules/account/restrictions.ts';
import { publisher_thresholds } from '#local/backend/modules/creator/publisherProgram.ts';
import { user_follows } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { findStage, readOwnProgram } from './ownProgram.ts';
import { readApplication, readProgramState } from './programRecords.ts';
import { createPublisherProgramService, type PublisherApplicationInput } from './publisherProgramService.ts';

const world = openSmallWorld({ each: true });
const { ada, ben, cem } = smallPeople;
/**
 * Each service asks as one person, so the same call can succeed for one and be refused to another.
 * Dora is the one who reviews.
 */
const serviceOf = (person: 'ada' | 'ben' | 'cem' | 'dora') =>
  createPublisherProgramService(sampleBackend(world[person]));
/**
 * Complete enough to be accepted from Ben. Other tests spread it and change one field, so that a
 * refusal can only come from that field.
 */
const application: PublisherApplicationInput = {
  applicationType: 'creator',
  displayPublisherName: 'Ben mends',
  shortBio: 'Kettles, every Tuesday evening.',
  categories: ['general'],
};

/** Two follow Ben, and Ada owns a community of three. */
beforeEach(() => {
  // Low enough for a world of a few people to reach.
  world.db(publisher_thresholds).insert({ followers: 2, members: 3 });
  for (const { id: follower_id } of [ada, cem]) world.db(user_follows).insert({ follower_id, followed_id: ben.id });
});

test('one of two ways is enough, and only people who are still there count', async () => {
  const eligibilityOf = async (person: 'ada' | 'ben' | 'cem') => dataOf(await serviceOf(person).getEligibility());
  expect(await eligibilityOf('ben')).toMatchObject({
    eligible: true,
    communityName: null,
    followers: { reached: 2, required: 2, isMet: true },
    members: { reached: 0, required: 3, isMet: false },
  });
  expect(await eligibilityOf('ada')).toMatchObject({
    eligible: true,
    communityName: 'Small world',
    followers: { reached: 0, isMet: false },
    members: { reached: 3, isMet: true },
  });
  expect(await eligibilityOf('cem')).toMatchObject({ eligible: false });
  // Cem is one of Ben's two followers. With his account disabled Ben is left with 1 of 2, and his
  // eligibility goes with it.
  world.db(account_restrictions).insert({ user_id: cem.id, status: 'disabled' });
  expect(await eligibilityOf('ben')).toMatchObject({ eligible: false, followers: { reached: 1, isMet: false } });
});

// The first two are padded with spaces, which must not help them past a minimum length. The third
// needs only the other type, because the application above names no company.
test.each([
  ['a name of one letter', { displayPublisherName: ' B ' }, 'PUBLISHER_APPLICATION_INVALID'],
  ['hardly a word', { shortBio: 'Kettles.            ' }, 'PUBLISHER_APPLICATION_INVALID'],
  ['an organization without a name', { applicationType: 'publisher' }, 'PUBLISHER_APPLICATION_INVALID'],
] as const)('nobody applies with %s', async (_, changes, code) => {
  expect(await serviceOf('ben').submitApplication({ ...application, ...changes })).toMatchObject({ error: { code } });
});

test('an application is read by a reviewer, asked about, sent again and approved, and a ban takes it all back', async () => {
  const [applicant, reviewer] = [serviceOf('ben'), serviceOf('dora')];
  // Asks everything anew at each call and gives the stage, the reason shown and whether the person
  // may apply now.
  const stage = async () => {
    const own = dataOf(await readOwnProgram(applicant));
    return [findStage(own), own.state?.reason ?? null, own.eligibility.eligible];
  };
  expect(await serviceOf('cem').submitApplication(application)).toMatchObject({
    error: { code: 'PUBLISHER_NOT_ELIGIBLE' },
  });
  expect(await stage()).toEqual(['new', null, true]);
  // Whoever has applied or is in the program would be taken for new.
  for (const part of ['listOwnApplications', 'getProgramState', 'getEligibility']) {
    // Swapping one method on a copy works because the methods reach the backend through their
    // closure and not through this.
    const blind = { ...applicant, [part]: async () => failure('SERVER_ERROR') };
    expect(await readOwnProgram(blind)).toMatchObject({ ok: false });
  }
  expect(await applicant.submitApplication(application)).toMatchObject({ ok: true });
  expect(await applicant.submitApplication(application)).toMatchObject({
    error: { code: 'PUBLISHER_APPLICATION_ACTIVE' },
  });
  // Ben still has his two followers, but eligible tells whether he may apply now, and an
  // application is already open.
  expect(await stage()).toEqual(['review', null, false]);

  expect(await serviceOf('cem').listReviewQueue()).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  const queue = dataOf(
    await reviewer.listReviewQueue({ status: 'submitted', eligibilityFilter: 'follower_threshold' }),
  );
  expect(queue).toMatchObject([{ displayPublisherName: 'Ben mends', status: 'submitted' }]);
  // Surely there, as the expectation above fails on an empty queue.
  const { id } = queue[0]!;
  await reviewer.reviewApplication(id, 'additional_information_required', 'Which kettles?');
  // Being asked for more opens the way again, so that the same call can send the answer.
  expect(await stage()).toEqual(['action', 'Which kettles?', true]);
  await applicant.submitApplication({ ...application, shortBio: 'Whistling kettles, every Tuesday.' });
  // Still one application with the same id: the second sending renews the first and doesn't add
  // another.
  expect(dataOf(await applicant.listOwnApplications())).toMatchObject([{ id, status: 'submitted' }]);

  await reviewer.reviewApplication(id, 'approved');
  // The approval came without a reason, so the earlier question must be gone.
  expect(await stage()).toEqual(['member', null, false]);
  expect(dataOf(await applicant.canStartLiveStream())).toMatchObject({ allowed: true });
  await reviewer.setLiveBan(ben.id, 'Sold somebody else’s kettles');
  // The ban outranks the approval, and its reason is the one shown.
  expect(await stage()).toEqual(['banned', 'Sold somebody else’s kettles', false]);
  expect(dataOf(await applicant.canStartLiveStream())).toMatchObject({ allowed: false, hasLiveBan: true });
});

// Each state is laid over canBroadcast: true. The case with rights relies on that, and the one
// with numbers has to switch it off to get as far as the eligibility.
test.each([
  ['a word of its own', { ctaState: 'rejected', canBroadcast: false }, 'rejected'],
  ['an unknown word', { ctaState: 'dreaming', canBroadcast: true }, null],
  ['no word, but rights', { profile: { status: 'active' }, activeBadge: { status: 'active' } }, 'approved_active'],
  ['no word, but numbers', { canBroadcast: false, eligibility: { eligible: false } }, 'threshold_not_met'],
])('finds where somebody stands by %s', (_, state, standing) => {
  expect(readProgramState({ canBroadcast: true, ...state })?.standing).toBe(standing);
});

test('reads rows as well as records', () => {
  // Names as in a table and wrapped in a list, to check both at once. The bio and the company are
  // left out, so the expected '' and null are the reader's fallbacks.
  const row = { id: 'a', application_type: 'publisher', display_publisher_name: 'Club', status: 'draft' };
  expect(readApplication([{ ...row, submitted_at: null }])).toEqual({
    id: 'a',
    applicationType: 'publisher',
    displayPublisherName: 'Club',
    status: 'draft',
    submittedAt: null,
    shortBio: '',
    companyName: null,
  });
});
