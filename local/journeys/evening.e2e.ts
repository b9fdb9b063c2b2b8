import { expect, test } from 'vitest';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { manage, openCard } from './community.ts';
import { chooseForMessage, enterChannel, read, say } from './conversation.ts';
import { accept, goTo, press, setUpComputer } from './evening.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';
import { openMail, register } from './register.ts';
import { enterByHand, hear, voiceRooms } from './voiceRoom.ts';

/* One evening of four people, and the day after, with nothing but what the screen says. */

const {
  ada,
  ben,
  cem: lena,
  dora,
  backend,
} = await journey({ people: ['ada', 'ben', 'cem', 'dora'], newcomers: ['cem'], seeds: [voiceRooms] });
backend.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));

const stage = ({ page }: Person) => page.getByRole('main', { name: 'hall' }).getByRole('list', { name: 'People' });
const details = ({ page }: Person) => page.getByRole('complementary', { name: 'Event details' });
test('a friend’s link brings Lena from a new computer to the community that it was all about', async () => {
  await enterChannel(ada);
  await press(ada, 'Invite people');
  await press(ada, 'Copy link');
  const invitation = await ada.page.getByRole('region', { name: 'Invite link' }).getByRole('status').innerText();
  await ada.page.keyboard.press('Escape');

  await lena.desktop.openUrl(invitation);
  await setUpComputer(lena);
  await lena.page.getByText(/^Your invitation to .+ is kept/).waitFor();
  const email = 'lena@example.com';
  await register(lena, { fullName: 'Lena Fischer', username: 'lena.f', email, password: 'first evening' });
  await openMail(lena, backend, email, 'Confirm your email address');
  for (const _ of ['profile', 'privacy']) await press(lena, 'Next');
  await press(lena, 'Start using Corvela');
  await press(lena, 'Join community');
  await say(lena, 'Hello, I am Lena!');
  await read(ada, 'Hello, I am Lena!');
});

test('two who talk move on to a room, and whoever has time walks in', async () => {
  await (await openCard(ada, 'Ben')).getByRole('button', { name: 'Message', exact: true }).click();
  await press(ada, 'Voice call');
  await accept(ben, 'Ada');
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);

  await enterChannel(ada);
  await press(ada, 'hall');
  await enterByHand(ada);
  await press(ada, 'Invite');
  await ada.page.getByRole('dialog', { name: 'Invite someone to voice' }).getByText('Ben', { exact: true }).click();
  await ada.page.keyboard.press('Escape');
  await press(ben, 'Join room');
  await press(lena, 'hall');
  await enterByHand(lena);
  for (const name of ['Ada', 'Ben']) await stage(lena).getByText(name).waitFor();
  await expect.poll(() => hear(lena, 'ben')).toBeGreaterThan(0);
});

test('Ada shows them her screen, and Dora, who is elsewhere, looks on from Live Now', async () => {
  await press(ada, 'Share screen');
  await ada.page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true }).click();
  await lena.page.getByRole('region', { name: 'Ada · Sharing' }).waitFor();
  await goTo(dora, 'live');
  await dora.page.getByRole('main').getByText('Ada is live').first().click();
  const picture = dora.page.getByRole('main').locator('video');
  await expect.poll(() => picture.evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0);
  await ada.page.getByText('1 viewer').waitFor();
  await press(ada, 'Stop sharing');
  await dora.page.getByText('This stream is over').waitFor();
});

test('they plan Saturday, and whoever comes says so where they read of it', async () => {
  const { page } = ada;
  await goTo(ada, 'events');
  await press(ada, 'Create event');
  const wizard = page.getByRole('dialog', { name: /^New event/ });
  await wizard.getByLabel('Title').fill('Walk round the lake');
  const next = wizard.getByRole('button', { name: 'Continue' });
  for (const _ of ['Schedule', 'Location']) await next.click();
  await wizard.getByRole('radio', { name: 'Physical' }).click();
  await wizard.getByLabel('Place').fill('Car park by the old mill');
  await wizard.getByRole('button', { name: 'Publish' }).click();
  await details(ada).getByText('1 going').waitFor();
  await details(ada).getByText('Only people you invite get a notification.').waitFor();
  await press(ada, 'Send to a channel');
  await page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true }).click();

  await enterChannel(lena);
  await lena.page.getByText(/Car park by the old mill/).waitFor();
  await press(lena, "I'm going");
  await goTo(dora, 'feed');
  await press(dora, /^Walk round the lake/);
  await details(dora).getByRole('button', { name: 'Going', exact: true }).click();
  await details(ada).getByText('3 going').waitFor();
});

test('Lena reports a message, and somebody looks after it', async () => {
  await enterChannel(ben);
  await say(ben, 'Buy my clocks');
  await chooseForMessage(lena, 'Buy my clocks', 'Report');
  await lena.page.getByRole('radio', { name: /^Spam/ }).click();
  await lena.page.getByRole('dialog').getByRole('button', { name: 'Send report' }).click();
  await lena.page.getByRole('dialog').getByRole('button', { name: 'Done' }).click();
  await enterChannel(dora);
  await manage(dora, 'Moderation');
  const center = dora.page.getByRole('dialog');
  await center.getByText('“Buy my clocks”').waitFor();
  await center.getByRole('textbox', { name: 'Reason for your decision' }).fill('An advert');
  await center.getByRole('button', { name: 'Action taken' }).click();
  await center.getByText('Action taken').first().waitFor();
  await dora.page.keyboard.press('Escape');
});

test('on Sunday everybody comes back, and home tells what waited for them', async () => {
  // What comes into an open channel is read.
  await goTo(lena, 'feed');
  await lena.page.context().setOffline(true);
  await enterChannel(ada);
  // With the name at the very end, Enter may still choose among those whom she could mean.
  await say(ada, 'That was a good evening, @lena.f :)');
  await lena.restart();
  const { page } = lena;
  await goTo(lena, 'feed');
  const today = page.getByRole('region', { name: 'Today for you' });
  await today.getByText('1 unread mention').waitFor();
  await today.getByText('Walk round the lake').waitFor();
  await page.getByRole('article').getByText('That was a good evening').click();
  await read(lena, 'That was a good evening');
});
