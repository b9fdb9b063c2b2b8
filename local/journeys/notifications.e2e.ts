/*
 * Plays the way of a notice from what somebody else does to Ben's cards, his bell and his inbox,
 * and back to being read. The others act through signed-in clients without a window, while Ben has
 * the real application, which is also restarted and locked here. The tests share his window and
 * his count: most begin by leaving the channel, and each waits until its own notices are read or
 * acted on, because the next one awaits exact numbers.
 */
import { expect, test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel, field, read } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });
/** Only what she does arrives here. */
const ada = await signInElsewhere(backend, 'ada');

const main = () => ben.page.locator('#zuvan-main-content');
const bell = () => ben.page.locator('.shell-bell');
/**
 * The match is exact, so that a 1 isn't found within 10 or 12.
 */
const unread = (count: number) => bell().getByText(`${count}`, { exact: true }).waitFor();
/**
 * Looks at the whole text of the bell. Waiting for a 1 to go away would also succeed when the
 * count rose to 2.
 */
const nothingUnread = () => expect.poll(() => bell().innerText()).toBe('');
/**
 * Waits for the feed as well as pressing the button. A message sent while the channel is still
 * open counts as being read, and no card would come.
 */
async function leave() {
  await ben.page.getByRole('button', { name: 'Home', exact: true }).click();
  await ben.page.getByRole('main', { name: 'Home mention feed' }).waitFor();
}

test('a mention comes to the inbox and on a card, and is read where the card leads to', async () => {
  await ben.page.getByRole('button', { name: 'Open Small world' }).first().waitFor();
  await sayElsewhere(ada, '@ben the lamp is lit');
  const cards = await ben.cards('Corvela notifications');
  // A card stays as long as somebody points at it.
  await cards.getByRole('heading', { name: 'Ada mentioned you' }).hover();
  await unread(1);
  await bell().getByRole('button').click();
  const panel = ben.page.getByRole('dialog', { name: 'Notifications' });
  await panel.getByRole('article', { name: 'Ada mentioned you' }).waitFor();

  await cards.getByRole('button', { name: 'Open conversation' }).click();
  await field(ben).waitFor();
  await main().getByText('the lamp is lit').waitFor();
  await nothingUnread();
});

test('a card that stood there while another was used still does what it says', async () => {
  // Nobody is told of what they are reading.
  await leave();
  await ada.rpc('send_friend_request', { target_user_id: smallPeople.ben.id });
  await sayElsewhere(ada, '@ben say yes');
  const cards = await ben.cards('Corvela notifications');
  await cards.getByRole('button', { name: 'Accept' }).hover();
  await cards.getByRole('button', { name: 'Open conversation' }).click();
  await cards.getByRole('button', { name: 'Accept' }).click();
  // Ada sent the request, so the notice of its acceptance is hers. It is asked for with her client
  // and polled, since the press in the card returns before the backend has answered.
  const accepted = async () => {
    const { data } = await ada.from('notifications').select('title').eq('notification_type', 'friend_request_accepted');
    return data;
  };
  await expect.poll(accepted).toEqual([{ title: 'Ben' }]);
  await nothingUnread();
});

test('the inbox answers a request in place and leads to a message; both are read then', async () => {
  await leave();
  const cem = await signInElsewhere(backend, 'cem');
  await cem.rpc('send_friend_request', { target_user_id: smallPeople.ben.id });
  await sayElsewhere(ada, '@ben look up');
  // One for the request of Cem and one for the mention by Ada. The two are then settled one at a
  // time, 2 to 1 to nothing, which shows that neither takes the other along.
  await unread(2);
  await bell().getByRole('button').click();
  const panel = ben.page.getByRole('dialog', { name: 'Notifications' });
  await panel.getByRole('button', { name: 'Accept' }).click();
  await unread(1);
  await panel.getByRole('button', { name: /look up/ }).click();
  await main().locator('.message-search-highlight', { hasText: 'look up' }).waitFor();
  await nothingUnread();
});

test('what is read in its channel is read in the inbox', async () => {
  await leave();
  await sayElsewhere(ada, '@ben the lamp is out');
  await unread(1);
  await enterChannel(ben);
  await read(ben, 'the lamp is out');
  await nothingUnread();
  // The count could have been cleared in the window alone. After a restart it is built anew from
  // what was kept.
  await ben.restart();
  await ben.page.getByRole('button', { name: 'Open Small world' }).first().waitFor();
  await nothingUnread();
});

test('behind the lock cards and links do nothing; what was pressed there waits for the person', async () => {
  await leave();
  const dora = await signInElsewhere(backend, 'dora');
  // The window of the cards is there before the one that has to be pressed in time.
  await sayElsewhere(ada, '@ben lock the door');
  const cards = await ben.cards('Corvela notifications');
  await cards.getByRole('heading', { name: 'Ada mentioned you' }).hover();
  await ben.page.keyboard.press('Control+Shift+L');
  const password = ben.page.getByLabel('Account password');
  await password.waitFor();
  // Sent after the lock has closed, so this card appears while the password is being asked for.
  await dora.rpc('send_friend_request', { target_user_id: smallPeople.ben.id });
  await cards.getByRole('button', { name: 'Accept' }).click();
  // The link names the news channel, and nothing else in this test leads there. The heading
  // awaited at the end can therefore be traced back to this call.
  await ben.desktop.openUrl(`zuvan://community/${small.community}/channel/${small.news}`);
  // What comes later shows that the window has had the time to act.
  await sayElsewhere(dora, '@ben the lamp is stolen');
  await cards.getByRole('heading', { name: 'Dora mentioned you' }).hover();
  // Counting doesn't wait, but the hover before it has already waited for the card of this very
  // message. The title is there and the text is not.
  expect(await cards.getByText('the lamp is stolen').count()).toBe(0);
  const accepted = async () => {
    const { data } = await dora
      .from('notifications')
      .select('title')
      .eq('notification_type', 'friend_request_accepted');
    return data;
  };
  // Asked once and without polling: nothing may have happened by now, and polling would pass as
  // soon as one answer fits.
  expect(await accepted()).toEqual([]);

  await password.fill(smallPeople.ben.password);
  await ben.page.keyboard.press('Enter');
  // Both things held back are carried out after the password: the acceptance reaches Dora, and
  // then the channel of the link opens.
  await expect.poll(accepted).toEqual([{ title: 'Ben' }]);
  await ben.page.getByRole('heading', { name: 'news' }).waitFor();
});
