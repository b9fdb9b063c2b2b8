import { expect, test } from 'vitest';
import { community_live_screen_sessions } from '../backend/modules/live/shares.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { nightFilms } from '../backend/world/nightFilms.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { signInByHand, signOut } from './account.ts';
import { openCard } from './community.ts';
import { chooseForMessage, enterChannel, field, messageOf, read, readBackTo, say } from './conversation.ts';
import { accept, goTo, letPass, press, ringing, setUpComputer } from './evening.ts';
import { isFullLength } from './isFullLength.ts';
import { journey } from './journey.ts';
import { pressControl } from './meeting.ts';
import { meetingRooms } from './meetingRooms.ts';
import type { Person } from './openPerson.ts';
import { enterByHand, hear, voiceRooms } from './voiceRoom.ts';

/* The evening after: they meet again, one as a guest, one on two computers, one from a train. */

const { ada, ben, cem, backend } = await journey({
  people: ['ada', 'ben', 'cem'],
  newcomers: ['cem'],
  motion: true,
  channel: 'general',
  seeds: [nightFilms, meetingRooms, voiceRooms],
});
backend.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));

const bell = ({ page }: Person) => page.locator('.shell-bell');
const unread = (person: Person) => expect.poll(() => bell(person).innerText());

test('an invitation leads Cem, who is no member, from a new computer into their meeting', async () => {
  await press(ada, 'Board');
  await press(ada, 'Join meeting');
  await ada.page.getByRole('checkbox', { name: /^Join muted/ }).uncheck();
  await press(ada, 'Join meeting');
  await press(ada, 'Show the side panel');
  await ada.page.getByRole('tab', { name: 'Info' }).click();
  await press(ada, 'Copy invitation');
  await ada.page.getByText('Invitation copied.').waitFor();

  const [link = ''] = /zuvan:\S+/.exec(await ada.desktop.readClipboard()) ?? [];
  await cem.desktop.openUrl(link);
  await setUpComputer(cem);
  await cem.page.getByText(/^Your invitation is kept/).waitFor();
  await signInByHand(cem, 'cem', smallPeople.cem.password);
  await cem.page.getByRole('checkbox', { name: /^Join muted/ }).uncheck();
  await press(cem, 'Ask to join');
  // The host sees him whatever she looks at.
  await press(ada, 'Admit');
  await expect.poll(() => hear(ada, 'cem')).toBeGreaterThan(0);
  await expect.poll(() => hear(cem, 'ada')).toBeGreaterThan(0);
  // What the community wrote before is not for him. What is written beside the meeting is, also by himself.
  await press(cem, 'Show the side panel');
  await cem.page.getByRole('tab', { name: 'Chat' }).click();
  await cem.page.getByText('No messages yet').waitFor();
  await cem.page.getByRole('textbox', { name: 'Write to everybody in the meeting' }).fill('Thank you for having me');
  await cem.page.keyboard.press('Enter');
  await ada.page.getByRole('tab', { name: 'Chat' }).click();
  await read(ada, 'Thank you for having me');
  await say(ada, 'Sit with us');
  await chooseForMessage(cem, 'Sit with us', 'Reply');
  await cem.page.keyboard.type('Gladly');
  await cem.page.keyboard.press('Enter');
  await messageOf(ada, 'Gladly').getByText('Sit with us').waitFor();

  await pressControl(ada, 'More');
  await ada.page.getByRole('menuitem', { name: 'End for everybody' }).click();
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'End for everybody' }).click();
  for (const { page } of [ada, cem]) {
    const end = page.getByRole('alert').filter({ hasText: 'The meeting is over' });
    await end.getByRole('button', { name: 'Close' }).click();
  }
  await Promise.all([ada, cem].map(person => unread(person).toBe('')));
});

test('Ada cuts the best half minute out of what she has shown, and Ben watches it from the channel', async () => {
  const { page } = ada;
  await enterChannel(ada);
  await press(ada, 'hall');
  await enterByHand(ada);
  await press(ada, 'Share screen');
  await page.getByRole('checkbox', { name: 'Record it' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true }).click();
  await page
    .getByRole('button', { name: /^You’re sharing your screen/ })
    .first()
    .waitFor();
  await page.getByText('Being recorded').first().waitFor();
  const recorded_since = new Date(Date.now() - 4 * 60_000).toISOString();
  backend.db(community_live_screen_sessions).update({ broadcaster_user_id: smallPeople.ada.id }, { recorded_since });
  // What was over at once is no recording that anybody is asked about.
  await letPass(ada, 5_000);
  await press(ada, 'Stop sharing');
  await press(ada, 'Decide');
  await press(ada, 'Make a clip from it');
  const editor = page.getByRole('form', { name: 'Make a clip' });
  await editor.getByText('0:00 – 0:30 · 30 seconds').waitFor();
  await editor.getByRole('textbox', { name: 'Title' }).fill('The best half minute');
  await press(ada, 'Publish clip');
  await Promise.all([
    page.getByText('Link copied', { exact: true }).waitFor(),
    page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true }).click(),
  ]);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog', { name: 'Your recording' }).press('Escape');
  await press(ada, 'Leave voice room');
  await enterChannel(ada);
  await say(ada, `That was it: ${await ada.desktop.readClipboard()}`);

  await enterChannel(ben);
  await messageOf(ben, 'That was it').getByRole('link').click();
  await ben.page.getByRole('heading', { name: 'The best half minute' }).waitFor();
  const film = ben.page.getByRole('main', { name: 'Clips' }).locator('video');
  await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0);
});

test('Ada is the same person on two computers: what she reads or answers on one is done on the other', async () => {
  const laptop = cem;
  await signOut(cem);
  await signInByHand(laptop, 'ada', smallPeople.ada.password);
  await enterChannel(laptop, 'news');
  await field(laptop).fill('Half a thought');
  await goTo(laptop, 'feed');
  await goTo(ada, 'feed');
  await enterChannel(ben);
  await say(ben, 'Are you there, @ada?');
  await Promise.all([ada, laptop].map(device => unread(device).toBe('1')));
  await enterChannel(ada);
  await read(ada, 'Are you there');
  await unread(laptop).toBe('');

  await (await openCard(ben, 'Ada')).getByRole('button', { name: 'Message', exact: true }).click();
  await press(ben, 'Voice call');
  await ringing(ada, 'Ben').waitFor();
  await accept(laptop, 'Ben');
  await ringing(ada, 'Ben').waitFor({ state: 'detached' });
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await press(ben, 'End call');
  await enterChannel(laptop, 'news');
  expect(await field(laptop).inputValue()).toBe('Half a thought');
});

test('behind the lock nobody reads what comes, and afterwards Ada is where she was', async () => {
  await enterChannel(ada);
  await field(ada).fill('I am just');
  await ada.page.keyboard.press('Control+Shift+L');
  const password = ada.page.getByLabel('Account password');
  await password.waitFor();
  await enterChannel(ben);
  await say(ben, 'The soup is ready');
  await messageOf(ben, 'The soup is ready').getByText('Delivered').waitFor();
  expect(
    await ada.page
      .getByText(/soup|I am just|general/)
      .filter({ visible: true })
      .count(),
  ).toBe(0);
  await password.fill(smallPeople.ada.password);
  await ada.page.keyboard.press('Enter');
  await read(ada, 'The soup is ready');
  expect(await field(ada).inputValue()).toBe('I am just');
});

test(
  'Ben goes home by train, and whatever both write arrives once',
  async () => {
    const rounds = isFullLength ? 30 : 3;
    const texts: string[] = [];
    for (let round = 1; round <= rounds; round++) {
      await ben.page.context().setOffline(true);
      await say(ben, `Tunnel ${round}`);
      await say(ada, `Where are you ${round}`);
      texts.push(`Tunnel ${round}`, `Where are you ${round}`);
      await ben.page.context().setOffline(false);
      await read(ada, `Tunnel ${round}`);
      backend.trouble.closeSockets();
    }
    for (const person of [ada, ben]) {
      const readAll = async () => (await readBackTo(person, 'Where are you 1')).toSorted();
      await expect.poll(readAll).toEqual(texts.toSorted());
    }
  },
  isFullLength ? 600_000 : undefined,
);
