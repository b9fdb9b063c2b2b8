/*
 * Watches and makes clips in the pages of two people, with seven seeded clips of one replay. Films
 * really play here: played gives a number above zero only while the video runs, and startedBy
 * tells from the stored events which clips somebody started. The tests run in order on the same
 * pages: the first leaves ben at the newest clip, the second goes one on from there, and the third
 * needs the clip where the second stopped.
 */
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { time } from '../backend/core/schema.ts';
import { clip_events } from '../backend/modules/live/clipAnswers.ts';
import { live_clips } from '../backend/modules/live/clips.ts';
import { live_replays } from '../backend/modules/live/replays.ts';
import { nightFilms } from '../backend/world/nightFilms.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const hour = 3_600_000;
const hoursAgo = (count: number) => time.parse(new Date(Date.now() - count * hour));
const titles = ['Kettle', 'Teapot', 'Cup', 'Saucer', 'Spoon', 'Sugar', 'Biscuit'];

/** Yesterday Ada was live for six minutes, and cut some clips from it. */
const yesterday = seed(({ db }) => {
  const creator_id = smallPeople.ada.id;
  const { id: replay_id } = db(live_replays).insert({
    creator_id,
    community_id: small.community,
    title: 'Tea for four',
    duration_ms: 360_000,
    audience: 'PUBLIC',
    created_at: hoursAgo(24),
  });
  // The place in the list sets the age: Kettle is one hour old, Biscuit seven. So the titles stand
  // newest first, and the steps and the page's entry in the first test rely on that order.
  for (const [place, title] of titles.entries()) {
    db(live_clips).insert({
      replay_id,
      creator_id,
      title,
      key: title,
      orientation: '9:16',
      targets: ['FEED'],
      start_ms: 95_000,
      duration_ms: 20_000,
      created_at: hoursAgo(1 + place),
    });
  }
});

const { ada, ben, backend } = await journey({
  people: ['ada', 'ben'],
  seeds: [nightFilms, yesterday],
  motion: true,
});

/**
 * The title must belong to a stored clip: the id is read without a check, so an unknown title
 * makes the test throw.
 */
const clipOf = (title: string) => backend.db(live_clips).find({ title })!.id;
const stage = ({ page }: Person, title: string) => page.getByRole('heading', { level: 2, name: title }).waitFor();
/** Seconds of the film that is on the screen. */
const played = ({ page }: Person) =>
  page.locator('video').evaluate((film: HTMLVideoElement) => (film.paused ? 0 : film.currentTime));
/** The titles of the clips of which somebody has seen more than the name. */
const startedBy = (user_id: string) =>
  new Set(
    backend
      .db(clip_events)
      .where({ user_id, kind: 'play_started' })
      .map(({ clip_id }) => backend.db(live_clips).get(clip_id)?.title),
  );

test('a link opens exactly its clip, five quick steps the fifth after it, and the page’s entry the first', async () => {
  await ben.desktop.openUrl(`zuvan://clips/${clipOf('Teapot')}`);
  await stage(ben, 'Teapot');
  await expect.poll(() => played(ben)).toBeGreaterThan(0);
  expect(startedBy(smallPeople.ben.id)).toEqual(new Set(['Teapot']));
  // slice(2) leaves five of the seven titles, so five presses lead from Teapot at index 1 to
  // Biscuit at index 6. No clip on the way is waited for, and the set below must hold none of
  // them.
  for (const _ of titles.slice(2)) await ben.page.keyboard.press('ArrowDown');
  await stage(ben, 'Biscuit');
  await expect.poll(() => startedBy(smallPeople.ben.id)).toEqual(new Set(['Teapot', 'Biscuit']));
  await ben.page.locator('[data-nav-key="clips"]').click();
  await stage(ben, 'Kettle');
});

test('the wheel goes one clip on, and who wants less motion starts each clip themselves', async () => {
  const { page } = ben;
  // This has to come before the wheel, because Teapot must already arrive without starting.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.locator('.clips-frame').hover();
  await page.mouse.wheel(0, 240);
  await stage(ben, 'Teapot');
  await page.locator('video').waitFor();
  await page.getByRole('button', { name: 'Play' }).waitFor();
  // A paused film counts as 0 wherever it stands, so this says that Teapot waits for somebody to
  // start it.
  expect(await played(ben)).toBe(0);
  await page.keyboard.press('Space');
  await expect.poll(() => played(ben)).toBeGreaterThan(0);
  // Null takes the emulation back, since the tests that follow use the same page.
  await page.emulateMedia({ reducedMotion: null });
});

// Teapot is still on the stage from the test before. Its start_ms of 95,000 is 1:35 on the button
// and 95 in the seconds that played returns.
test('a clip leads to its moment in the whole stream', async () => {
  await ben.page.getByRole('button', { name: 'Watch the whole stream from 1:35' }).click();
  await expect.poll(() => played(ben)).toBeGreaterThan(95);
});

test('twenty seconds are cut from a recording, play upright, and somebody else’s like outlives a restart', async () => {
  const { page } = ada;
  await page.locator('[data-nav-key="profile"]').first().click();
  await page.getByRole('button', { name: 'Make a clip' }).click();
  const editor = page.getByRole('form', { name: 'Make a clip' });
  // Only the number of entries matters here, not their values. The two presses move the start to
  // 0:10, and with a length of 20 seconds the end stands at 0:30.
  for (const _ of [5, 10]) await editor.getByRole('slider', { name: 'Start' }).press('Shift+ArrowRight');
  await editor.getByText('0:10 – 0:30 · 20 seconds').waitFor();
  await editor.getByRole('textbox', { name: 'Title' }).fill('The whistle');
  expect(await page.getByRole('dialog').count()).toBe(1);
  await editor.getByRole('button', { name: 'Publish clip' }).click();
  await page.getByRole('button', { name: 'Watch', exact: true }).click();
  await stage(ada, 'The whistle');
  await expect.poll(() => played(ada)).toBeGreaterThan(0);
  // This is the size of the film itself, not of its place on the page. It is known only once the
  // film's metadata has loaded, so it is read after the film was seen playing.
  const size = await page.locator('video').evaluate((film: HTMLVideoElement) => [film.videoWidth, film.videoHeight]);
  expect(size[0]).toBeLessThan(size[1]!);

  // Used before and after the restart, so that the like is looked for by the same path both times.
  const findNewest = async () => {
    await ben.page.locator('[data-nav-key="clips"]').click();
    await ben.page.getByRole('radio', { name: 'New from live' }).click();
    await stage(ben, 'The whistle');
  };
  await findNewest();
  await ben.page.getByRole('button', { name: 'Like, 0' }).click();
  await ben.page.getByRole('button', { name: 'Like, 1', pressed: true }).waitFor();
  // The pressed button alone doesn't prove that the backend was asked. This wait makes sure the
  // request has arrived before the restart further down.
  await expect.poll(() => backend.countRequests('rpc/set_clip_reaction')).toBe(1);
  await ben.page.getByRole('button', { name: 'Comments, 0' }).click();
  await ben.page.getByLabel('Add a comment').fill('I can hear it');
  await ben.page.keyboard.press('Enter');
  await ben.page.getByRole('listitem').getByText('I can hear it').waitFor();
  await ben.page.keyboard.press('Escape');
  await ben.page.getByRole('button', { name: 'Comments, 1' }).waitFor();
  await ben.restart();
  await findNewest();
  await ben.page.getByRole('button', { name: 'Like, 1', pressed: true }).waitFor();
});

test('nothing moves while somebody chooses a wide clip, and it shows its whole picture', async () => {
  const { page } = ada;
  await page.locator('[data-nav-key="profile"]').first().click();
  await page.getByRole('button', { name: 'Make a clip' }).click();
  const editor = page.getByRole('form', { name: 'Make a clip' });
  // Measures both checkboxes at the moment of the call. Two such snapshots are equal only if
  // neither position nor size has changed.
  const places = () =>
    Promise.all(['Your profile', 'Clips'].map(name => editor.getByRole('checkbox', { name }).boundingBox()));
  const before = await places();
  await editor.getByRole('radio', { name: 'Wide' }).click();
  // The slider must be gone before the second measurement, or the form could be compared with
  // itself before the choice took effect.
  await editor.getByRole('slider', { name: 'What the clip shows of the picture' }).waitFor({ state: 'detached' });
  expect(await places()).toEqual(before);
  await editor.getByRole('textbox', { name: 'Title' }).fill('The whole table');
  await editor.getByRole('button', { name: 'Publish clip' }).click();
  await page.getByRole('button', { name: 'Watch', exact: true }).click();
  await stage(ada, 'The whole table');
  await expect.poll(() => played(ada)).toBeGreaterThan(0);
  // First come the proportions of the film, then those of the element that shows it. With both at
  // 16 to 9, about 1.78, the whole picture fits without a cut. One digit in toBeCloseTo allows a
  // difference of less than 0.05.
  const [film, shown] = await page
    .locator('video')
    .evaluate((video: HTMLVideoElement) => [
      video.videoWidth / video.videoHeight,
      video.clientWidth / video.clientHeight,
    ]);
  expect(film).toBeCloseTo(16 / 9, 1);
  expect(shown).toBeCloseTo(16 / 9, 1);
});
