/*
 * Follows clips and whole streams between their creator and a visitor: opened by a link, commented
 * on, put in front, taken off the profile, and newly recorded from a shared screen. Ada changes
 * what her profile shows, and ben reads the result through visitAda and listStreams. The tests
 * build on one another: the viewer that the first leaves open takes the comment of the second, and
 * Candles, featured in the third, still leads the lists of the last.
 */
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { live_clips } from '../backend/modules/live/clips.ts';
import { live_replays } from '../backend/modules/live/replays.ts';
import { isOver, community_live_screen_sessions as shares } from '../backend/modules/live/shares.ts';
import { nightFilms } from '../backend/world/nightFilms.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { openCard } from './community.ts';
import { enterChannel } from './conversation.ts';
import { letPass, press } from './evening.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';
import { join, voiceRooms } from './voiceRoom.ts';

const creator_id = smallPeople.ada.id;
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
/**
 * The seed and the tests derive the id from the same words, so a link can be built without looking
 * the clip up in the backend.
 */
const clipId = (title: string) => steadyId(`clip ${title}`);

/** Ada was live twice, and cut three clips out of the first evening. */
const adaWasLive = seed(({ db }) => {
  // Lamps is one hour old and Candles two, so the newer stream stands first until somebody
  // features the other.
  for (const [at, title] of ['Lamps', 'Candles'].entries()) {
    db(live_replays).insert({
      id: steadyId(`replay ${title}`),
      creator_id,
      community_id: small.community,
      title,
      audience: 'PUBLIC',
      duration_ms: 360_000,
      created_at: minutesAgo(60 * (at + 1)),
    });
  }
  for (const [at, title] of ['First spark', 'A steady glow', 'Lights out'].entries()) {
    db(live_clips).insert({
      id: clipId(title),
      replay_id: steadyId('replay Lamps'),
      creator_id,
      title,
      key: title,
      start_ms: 95_000,
      duration_ms: 20_000,
      orientation: '9:16',
      created_at: minutesAgo(at + 5),
      targets: ['PROFILE', 'FEED', 'COMMUNITY'],
    });
  }
});

const { ada, ben, backend } = await journey({
  people: ['ada', 'ben'],
  channel: 'general',
  seeds: [nightFilms, adaWasLive, voiceRooms],
});

const viewer = ({ page }: Person) => page.getByRole('main', { name: 'Clips' });
const shownClip = (person: Person) => viewer(person).getByRole('heading', { level: 2 });
const streams = ({ page }: Person) => page.getByRole('region', { name: 'Featured replay' });
/**
 * Reads the titles as they stand at this moment and joins them with commas, so that one string
 * holds both which streams are there and their order. It doesn't wait for a change, so its callers
 * poll it.
 */
const listStreams = async (person: Person) =>
  (
    await streams(person)
      .getByRole('button', { name: /^Watch / })
      .locator('strong')
      .allInnerTexts()
  ).join();

async function visitAda(person: Person) {
  // The way leads through the channel because openCard presses a name in the member list beside
  // it.
  await enterChannel(person);
  await (await openCard(person, 'Ada')).getByRole('button', { name: 'View profile' }).click();
  await streams(person).waitFor();
}

async function arrange(person: Person) {
  // The person must already be on their own profile, where this button is. The dialog is returned
  // as a locator, which looks it up anew at each use, so callers can go on using it while its
  // content changes.
  await streams(person).getByRole('button', { name: 'Feature replay' }).click();
  return person.page.getByRole('dialog', { name: 'Featured replay' });
}

test('a link opens exactly its clip, and from there the whole stream at that moment', async () => {
  // This is the middle one of the three clips, so a viewer that just opened at the first or the
  // last would not pass.
  await ben.desktop.openUrl(`zuvan://clips/${clipId('A steady glow')}`);
  await shownClip(ben).filter({ hasText: 'A steady glow' }).waitFor();
  await viewer(ben).getByRole('button', { name: 'Watch the whole stream from 1:35' }).click();
  const film = ben.page.getByLabel('Recording').locator('video');
  // The clip starts at 95,000 ms, which is 1:35 on the button and 95 in currentTime. The exact
  // moment is enough, so the film needn't have moved on yet.
  await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThanOrEqual(95);
  await ben.page.getByRole('button', { name: 'Back' }).click();
  await shownClip(ben).filter({ hasText: 'A steady glow' }).waitFor();
});

test('what somebody says about a clip stands there for its creator, who comes by the page of the community', async () => {
  // Ben is still in the viewer to which the test before brought him back, so no clip is opened
  // here.
  await viewer(ben)
    .getByRole('button', { name: /^Comments/ })
    .click();
  const field = ben.page.getByRole('textbox', { name: 'Add a comment' });
  await field.fill('Warm as a kitchen');
  await field.press('Enter');
  await ben.page.getByRole('listitem').filter({ hasText: 'Warm as a kitchen' }).waitFor();

  // Ada's page has not been used so far, so she sets out from the community and finds the clip
  // under its own tab, without a link.
  await ada.page.getByRole('button', { name: 'Overview' }).click();
  await ada.page.getByRole('tab', { name: 'Clips' }).click();
  await ada.page.getByRole('button', { name: 'Watch A steady glow' }).click();
  await viewer(ada).getByRole('button', { name: 'Comments, 1' }).click();
  await ada.page.getByRole('listitem').filter({ hasText: 'Warm as a kitchen' }).waitFor();
});

test('people choose which of their streams stand in front, and which nobody finds any more', async () => {
  await ada.page.locator('[data-nav-key="profile"]').first().click();
  await expect.poll(() => listStreams(ada)).toBe('Lamps,Candles');
  const dialog = await arrange(ada);
  await dialog
    .getByRole('listitem')
    .filter({ hasText: 'Candles' })
    .getByRole('button', { name: 'Feature replay' })
    .click();
  await dialog.getByRole('button', { name: 'Clear featured replay · Candles' }).waitFor();
  await ada.restart();
  await visitAda(ben);
  // Candles is the older of the two, so it can only stand first because it is featured.
  await expect.poll(() => listStreams(ben)).toBe('Candles,Lamps');

  await ada.page.locator('[data-nav-key="profile"]').first().click();
  const again = await arrange(ada);
  await again.getByRole('button', { name: 'Take Lamps off your profile' }).click();
  const addAgain = again
    .getByRole('listitem')
    .filter({ hasText: 'Lamps' })
    .getByRole('button', { name: 'Add to profile' });
  // The same locator is waited for here and pressed further down, after ben has seen the list
  // without Lamps.
  await addAgain.waitFor();
  await visitAda(ben);
  await expect.poll(() => listStreams(ben)).toBe('Candles');
  await addAgain.click();
  await ada.page.getByRole('menuitem', { name: 'Everyone' }).click();
  await again.getByRole('button', { name: 'Take Lamps off your profile' }).waitFor();
  await ada.page.keyboard.press('Escape');
  await visitAda(ben);
  // Lamps is back but stands second, although it is newer: taking it off and adding it again has
  // not changed what is featured.
  await expect.poll(() => listStreams(ben)).toBe('Candles,Lamps');
});

/** Shows a screen for long enough that a recording of it would be worth keeping. */
async function showScreen(isRecorded: boolean, meanwhile: () => Promise<unknown>) {
  await press(ada, 'Share screen');
  const picker = ada.page.getByRole('dialog', { name: 'What do you want to share?' });
  const choice = picker.getByRole('checkbox', { name: 'Record it' });
  // Checked at each sharing, also the one that is to be recorded: the box must be empty until ada
  // presses it herself.
  expect(await choice.isChecked()).toBe(false);
  if (isRecorded) await choice.click();
  await picker.getByRole('button', { name: 'Share', exact: true }).click();
  await ben.page.getByRole('button', { name: 'Ada · Sharing' }).waitFor();
  // Runs while ben sees the screen as shared, so the caller can check what holds during the share
  // and not only after it.
  await meanwhile();
  await letPass(ada, 6_000);
  await press(ada, 'Stop sharing');
  await ben.page.getByRole('button', { name: 'Ada · Sharing' }).waitFor({ state: 'detached' });
}

test('a screen is recorded only if its owner says so; then everybody in the room reads it, and she decides who finds it', async () => {
  await enterChannel(ben);
  await enterChannel(ada);
  await Promise.all([join(ada), join(ben)]);
  // These are locators and not findings, so the same two serve to count the marks, to wait for
  // them and to wait until they are gone.
  const marks = [ada, ben].map(({ page }) => page.getByText('Being recorded'));
  await showScreen(false, () => expect.poll(() => backend.db(shares).size).toBe(1));
  // every is also true for an empty list. It means something here because the share was seen in
  // the table while it ran.
  await expect.poll(() => backend.db(shares).where({}).every(isOver)).toBe(true);
  expect(backend.db(shares).where({ recorded_since: null })).toHaveLength(1);
  expect(await Promise.all(marks.map(mark => mark.count()))).toEqual([0, 0]);
  await showScreen(true, () => Promise.all(marks.map(mark => mark.waitFor())));
  await Promise.all(marks.map(mark => mark.waitFor({ state: 'detached' })));
  await ada.page.getByRole('button', { name: 'Decide' }).click();
  const dialog = ada.page.getByRole('dialog', { name: 'Your recording' });
  await dialog.getByRole('radio', { name: 'Everyone' }).click();
  await dialog.getByRole('button', { name: 'Add to profile' }).click();
  await dialog.getByRole('button', { name: 'Make a clip from it' }).waitFor();
  await visitAda(ben);
  // Candles is featured and stays in front. The others follow by age: Recording is new, Lamps an
  // hour old.
  await expect.poll(() => listStreams(ben)).toBe('Candles,Recording,Lamps');

  await ada.page.keyboard.press('Escape');
  await ada.page.locator('[data-nav-key="profile"]').first().click();
  await (await arrange(ada)).getByRole('button', { name: 'Delete Recording' }).click();
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Delete recording' }).click();
  // Nobody has agreed yet how a recording is deleted.
  const question = ada.page.getByRole('alertdialog', { name: 'Recordings can’t be deleted yet' });
  // A press of the pointer would count as the second half of the last one: nobody has read the question yet.
  await question.getByRole('button', { name: 'Keep to myself' }).press('Enter');
  await question.waitFor({ state: 'detached' });
  await visitAda(ben);
  // Recording is gone from what ben finds, although ada chose to keep it to herself and not to
  // delete it.
  await expect.poll(() => listStreams(ben)).toBe('Candles,Lamps');
});
