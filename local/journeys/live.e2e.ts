import { expect, test } from 'vitest';
import { presence_sessions } from '../backend/modules/people/presence.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { signOut } from './account.ts';
import { enterChannel, field, read, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

/** How Ada stands in Ben's list of members. */
const sees = (status: string) => ben.page.getByLabel(`Ada status: ${status}`).waitFor();
/** Those of the texts that stand in the channel, from top to bottom. */
async function readOrder({ page }: Person, texts: readonly string[]) {
  const all = await page.locator('.message-list').innerText();
  return texts.filter(text => all.includes(text)).sort((one, other) => all.indexOf(one) - all.indexOf(other));
}

test('two people talk in a channel as if they sat at one table', async () => {
  await sees('Online');
  await expect.poll(() => backend.joinedTopics().filter(topic => topic.startsWith('typing:'))).toHaveLength(2);
  await field(ada).pressSequentially('Hel');
  await ben.page.getByText('Ada is typing').waitFor();
  await say(ada, 'Hello Ben');
  await read(ben, 'Hello Ben');
  await ben.page.getByText('Ada is typing').waitFor({ state: 'detached' });

  const texts = ['Is it raining?', 'I hope not', 'Hello Ada', 'The sun is out'];
  await Promise.all([say(ada, ...texts.slice(0, 2)), say(ben, ...texts.slice(2))]);
  await expect.poll(() => readOrder(ada, texts)).toHaveLength(4);
  const order = await readOrder(ada, texts);
  await expect.poll(() => readOrder(ben, texts)).toEqual(order);
  await ben.page.reload();
  await enterChannel(ben);
  await expect.poll(() => readOrder(ben, texts)).toEqual(order);

  backend.trouble.closeChannels();
  await say(ada, 'Still there?');
  await read(ben, 'Still there?');
});

test('others see who is there, as the person wants it, also after a restart', async () => {
  const choose = async (status: string) => {
    await ada.page.getByRole('button', { name: /^Your status/ }).click();
    await ada.page.getByRole('menuitemradio', { name: status }).click();
  };
  await sees('Online');
  await choose('Invisible');
  await sees('Offline');
  await choose('Away');
  await sees('Idle');
  await ada.restart();
  await sees('Idle');
  // A window that has closed leaves nobody behind.
  await expect.poll(() => backend.db(presence_sessions).where({ user_id: smallPeople.ada.id })).toHaveLength(1);
});

test('nobody listens twice, and who signs out no longer listens', async () => {
  await enterChannel(ada);
  const benIsHere = ada.page.getByLabel('Ben status: Online');
  await benIsHere.waitFor();
  /** Only moderators hear of some things, and home is followed once somebody has seen it. */
  const isForSome = (kind: string) => ['community:reports', 'community:join-requests', 'feed'].includes(kind);
  /** The kinds of channels to which not exactly so many listen. */
  const exceptions = (listeners: number) => {
    const kinds = Map.groupBy(backend.joinedTopics(), topic => topic.replace(/:[\da-f]{8}-.*/, ''));
    return [...kinds]
      .filter(([kind, { length }]) => length > listeners || (length < listeners && !isForSome(kind)))
      .map(([kind]) => kind);
  };
  await expect.poll(() => exceptions(2)).toEqual([]);
  await signOut(ben);
  await expect.poll(() => exceptions(1)).toEqual([]);
  await benIsHere.waitFor({ state: 'detached' });
  await signOut(ada);
  await expect.poll(() => backend.joinedTopics()).toEqual([]);
});
