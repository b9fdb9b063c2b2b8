import { expect, test } from 'vitest';
import { enterChannel, messageOf, read, say } from './conversation.ts';
import { journey } from './journey.ts';
import { pressControl, seats } from './meeting.ts';
import { meetingRooms } from './meetingRooms.ts';
import type { Person } from './openPerson.ts';
import { hear, see } from './voiceRoom.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], seeds: [meetingRooms], channel: 'general' });

const press = ({ page }: Person, name: string) => page.getByRole('button', { name, exact: true }).first().click();
const tab = ({ page }: Person, name: string) => page.getByRole('tab', { name }).click();
const uncheck = ({ page }: Person, name: RegExp) => page.getByRole('checkbox', { name }).uncheck();

test('a guest comes in by an invitation as they chose, though they are elsewhere when the host lets them', async () => {
  await press(ada, 'Board');
  await press(ada, 'Join meeting');
  await uncheck(ada, /^Join muted/);
  await press(ada, 'Join meeting');
  await press(ada, 'Show the side panel');
  await tab(ada, 'Info');
  await press(ada, 'Copy invitation');
  await ada.page.getByText('Invitation copied.').waitFor();

  await say(ben, await ada.desktop.readClipboard());
  await ben.page.getByRole('link', { name: /^zuvan:\/\/meeting/ }).click();
  await ben.page.getByRole('heading', { name: 'Board' }).waitFor();
  await ben.page.getByText('Hosted by Ada').waitFor();
  await uncheck(ben, /^Join muted/);
  await uncheck(ben, /^Join with the camera off/);
  await ben.page.getByLabel('Camera preview').waitFor();
  await ben.page.getByLabel(/^A word to the host/).fill('I bring cake');
  await press(ben, 'Ask to join');
  await press(ben, 'Go on elsewhere');
  await ben.page.locator('[data-nav-key="discover"]').click();

  // The host still looks at something else.
  await ada.page.getByText('I bring cake').waitFor();
  await press(ada, 'Admit');
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await expect.poll(() => see(ada, 'ben')).toBeGreaterThan(0);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  // Whoever went elsewhere finds back where they hear of everything.
  await ben.page.locator('.shell-bell').getByRole('button').click();
  await ben.page.getByRole('dialog', { name: 'Notifications' }).getByText('You can join the meeting').click();
  await seats(ben).getByText('Ada').waitFor();
});

async function endForEverybody(host: Person) {
  await pressControl(host, 'More');
  await host.page.getByRole('menuitem', { name: 'End for everybody' }).click();
  await host.page.getByRole('alertdialog').getByRole('button', { name: 'End for everybody' }).click();
}

/** Through the room's channel, as members do. */
async function joinBoard(person: Person, verb: string) {
  await press(person, 'Board');
  await press(person, 'Join meeting');
  await press(person, verb);
}

test('whoever is let in while their connection is away is inside once it is back', async () => {
  await endForEverybody(ada);
  await ben.page.getByText('The meeting is over').waitFor();
  for (const { page } of [ada, ben]) await page.getByRole('alert').getByRole('button', { name: 'Close' }).click();
  await joinBoard(ada, 'Join meeting');
  // Another meeting takes another permission.
  await joinBoard(ben, 'Ask to join');
  await ben.page.getByText('You’re in the waiting room').waitFor();
  await ben.page.context().setOffline(true);
  await press(ada, 'Admit');
  await ada.page.getByRole('heading', { name: 'Waiting room' }).waitFor({ state: 'detached' });
  await ben.page.context().setOffline(false);
  await Promise.all([seats(ben).getByText('Ada').waitFor(), seats(ada).getByText('Ben').waitFor()]);
});

test('what people wrote in a meeting stays, and those who may know read later who was there', async () => {
  await tab(ada, 'Chat');
  const mend = backend.trouble.loseReply('rpc/send_meeting_chat_message');
  await say(ada, 'We buy the blue one');
  await mend();
  await press(ben, 'Show the side panel, Unread');
  await tab(ben, 'Chat');
  await read(ben, 'We buy the blue one');
  expect(await messageOf(ben, 'We buy the blue one').count()).toBe(1);
  await endForEverybody(ada);

  await Promise.all([ada.restart(), ben.restart()]);
  for (const person of [ada, ben]) {
    await enterChannel(person);
    await press(person, 'Board');
  }
  const wasThere = ({ page }: Person) => page.getByRole('list', { name: 'Who was there' }).getByRole('listitem');
  await press(ada, 'Who was there');
  await expect.poll(() => wasThere(ada).count()).toBe(2);
  await press(ben, 'Open chat');
  await read(ben, 'We buy the blue one');
});
