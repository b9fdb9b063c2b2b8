import sharp from 'sharp';
import { expect, test } from 'vitest';
import { profile_privacy } from '../backend/modules/people/privacyTable.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings, signInByHand, signOut } from './account.ts';
import { openCard } from './community.ts';
import { enterChannel, messageOf, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

/** Wide, its left half in one colour and its right half in another. */
async function drawPhoto(left: string, right: string) {
  const half = { width: 600, height: 600, channels: 3 as const, background: left };
  const photo = sharp({ create: half }).extend({ right: 600, background: right });
  return { name: 'photo.png', mimeType: 'image/png', buffer: await photo.png().toBuffer() };
}

async function choosePhoto({ page }: Person, photo: Awaited<ReturnType<typeof drawPhoto>>) {
  await page.getByLabel('Profile photo', { exact: true }).setInputFiles(photo);
  const dialog = page.getByRole('dialog', { name: 'Profile photo', exact: true });
  await dialog.waitFor();
  return dialog;
}

/** The colours at the upper and lower edge of the first face in it, as `rgb` in hexadecimal digits. */
async function readFace(face: ReturnType<Person['page']['locator']>): Promise<string[]> {
  const address = await face
    .locator('img')
    .first()
    .getAttribute('src', { timeout: 500 })
    .catch(() => null);
  if (!address) return [];
  const picture = sharp(await (await fetch(address)).arrayBuffer());
  const { width, height } = await picture.metadata();
  const read = async (top: number) => {
    const { data } = await picture
      .clone()
      .extract({ left: width / 2, top, width: 1, height: 1 })
      .raw()
      .toBuffer({ resolveWithObject: true });
    return [...data.subarray(0, 3)].map(part => Math.round(part / 17).toString(16)).join('');
  };
  return [await read(8), await read(height - 8)];
}

test('a new picture, turned and zoomed, is beside what was said and in every list, also after a restart', async () => {
  await say(ada, 'Hello Ben');
  const message = messageOf(ben, 'Hello Ben');
  await message.waitFor();
  await openSettings(ada, 'Profile');
  const dialog = await choosePhoto(ada, await drawPhoto('#ff0000', '#0000ff'));
  await dialog.getByRole('button', { name: 'Rotate' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'detached' });
  // Turned by a quarter, what was left is above.
  await expect.poll(() => readFace(message)).toEqual(['f00', '00f']);
  const card = await openCard(ben, 'Ada');
  await expect.poll(() => readFace(card.locator('.ui-avatar'))).toEqual(['f00', '00f']);
  await ben.restart();
  await enterChannel(ben);
  await expect.poll(() => readFace(messageOf(ben, 'Hello Ben'))).toEqual(['f00', '00f']);
});

test('a save that is cut off in the middle leaves the old picture or the new one, and the next one works', async () => {
  const message = messageOf(ben, 'Hello Ben');
  const mend = backend.trouble.loseReply('rpc/commit_profile_media_v1');
  const dialog = await choosePhoto(ada, await drawPhoto('#00ff00', '#00ff00'));
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'detached' });
  await expect.poll(() => readFace(message)).toEqual(['0f0', '0f0']);
  mend();

  const countCommits = () => backend.countRequests('rpc/commit_profile_media_v1');
  const before = countCommits();
  const release = backend.trouble.delay('rpc/commit_profile_media_v1', 60_000);
  await (await choosePhoto(ada, await drawPhoto('#ffff00', '#ffff00'))).getByRole('button', { name: 'Save' }).click();
  await expect.poll(countCommits).toBe(before + 1);
  await ada.restart();
  release();
  expect(await readFace(message)).toEqual(['0f0', '0f0']);
  await openSettings(ada, 'Profile');
  const next = await choosePhoto(ada, await drawPhoto('#ff00ff', '#ff00ff'));
  await next.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => readFace(message)).toEqual(['f0f', 'f0f']);
});

test('who hides their profile keeps their face where they write, and the rest is gone before open eyes', async () => {
  await ada.page.getByLabel('About you').fill('Likes engines');
  await ada.page.getByLabel('Display name').fill('Ada King');
  await ada.page.getByRole('button', { name: 'Save profile' }).click();
  const card = await openCard(ben, 'Ada');
  await card.getByText('Likes engines').waitFor();
  const { db } = backend;
  db(profile_privacy).update({ user_id: smallPeople.ada.id }, { profile_visibility: 'friends' });
  db(profiles).update({ id: smallPeople.ada.id }, { updated_at: new Date().toISOString() });
  await card.getByText('This profile is private.').waitFor();
  expect(await card.getByText('Likes engines').count()).toBe(0);
  await expect.poll(() => readFace(card.locator('.ui-avatar'))).toEqual(['f0f', 'f0f']);
});

test('half a bio outlives a look elsewhere, is given up only when asked, and never meets whoever signs in next', async () => {
  const { page } = ada;
  await page.getByLabel('About you').fill('Not stored yet');
  await page.getByRole('button', { name: 'Appearance' }).click();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Stay' }).click();
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await expect.poll(() => page.getByLabel('About you').inputValue()).toBe('Not stored yet');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Leave', exact: true }).click();
  await signOut(ada);
  await signInByHand(ada, smallPeople.dora.email, smallPeople.dora.password);
  await openSettings(ada, 'Profile');
  await expect.poll(() => ada.page.getByLabel('Display name').inputValue()).toBe('Dora');
  expect(await ada.page.getByLabel('About you').inputValue()).toBe('');
  expect(await ada.page.locator('.people-pictures .ui-avatar img').count()).toBe(0);
});
