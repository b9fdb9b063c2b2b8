/*
 * Builds one oversized community for measuring: 5000 members, 200 channels and 100,000 messages,
 * all of them in the first channel. The people and strangers are stored first, then the community
 * is founded and everybody admitted, then come the channels and at last the messages and their
 * pictures. Ids are worked out from words by steadyId, so a function can refer to a row another
 * one made without being handed its id.
 */
import type { Database } from '../core/database.ts';
import { seed } from '../core/module.ts';
import { type Message, messages } from '../modules/chat/messages.ts';
import { channel_categories, channels } from '../modules/communities/communities.ts';
import { admit, foundCommunity } from '../modules/communities/founding.ts';
import { befriendStrangers } from './build/addAcquaintances.ts';
import { attach } from './build/addConversation.ts';
import { addPeople } from './build/addPeople.ts';
import { addStrangers } from './build/addStrangers.ts';
import { paintAll } from './build/paint.ts';
import { people } from './people.ts';
import { readScript } from './readScript.ts';
import { scatter } from './scatter.ts';
import { steadyId } from './steadyId.ts';
import { strangerAt } from './strangers.ts';

/**
 * Counts the written people as well; the strangers only fill up what is missing.
 */
const memberCount = 5000;
/** Of whoever measures. */
const friendCount = 500;
/**
 * Ten channels share a category, so this makes 20 categories.
 */
const channelCount = 200;
const messageCount = 100_000;
/**
 * With 100,000 messages this stretches the talk over 250,000 minutes, about 174 days.
 */
const minutesBetween = 2.5;

const community_id = steadyId('community large');
/** The one with all the messages. */
const longestChannel = steadyId('channel large 0');

/** For measuring, not for reading: one community with more of everything than anybody should have. */
export const largeWorld = seed(async services => {
  const { db } = services;
  const crowd = memberCount - people.length;
  await addPeople(services);
  await addStrangers(services, crowd);
  befriendStrangers(services, 'elif', friendCount);
  // The first of the people founds the community, so only the others are admitted one by one.
  const [owner, ...others] = people;
  foundCommunity(db, { id: community_id, owner_id: owner!.id, name: 'The whole town' });
  for (const { id } of others) admit(db, community_id, id);
  for (let number = 0; number < crowd; number++) admit(db, community_id, strangerAt(number).id);
  addManyChannels(db);
  const said = addManyMessages(db);
  const photos = await paintAll('photos', 1200, 800);
  // Hangs a photo on every third message counted from the newest: the last, the fourth from the
  // end, the seventh and so on. They all lie near the end of the channel.
  for (const [index, [name, photo]] of [...photos].entries()) attach(services, said.at(-1 - index * 3)!, name, photo);
});

function addManyChannels(db: Database): void {
  const perCategory = 10;
  for (let number = 0; number < channelCount; number++) {
    const position = Math.floor(number / perCategory);
    const category_id = steadyId(`category large ${position}`);
    // Only the first channel of each ten makes the category, and does so before it is inserted
    // itself. Channels 0 to 9 share position 0, and channel 10 opens “District 2”.
    if (number % perCategory === 0) {
      db(channel_categories).insert({ id: category_id, community_id, name: `District ${position + 1}`, position });
    }
    // Number 0 is falsy and gets the name of its own; it is also the channel that longestChannel
    // points to.
    const name = number ? `street-${number}` : 'town-square';
    const id = steadyId(`channel large ${number}`);
    db(channels).insert({ id, community_id, category_id, name, position: number % perCategory });
  }
}

/** Everybody repeats what the people of the demo world say, in an order of their own. */
function addManyMessages(db: Database): Message[] {
  const lines = ['repairCafe', 'kelpwick', 'longColumn', 'darkSky', 'choir'].flatMap(file => readScript(file));
  // Lines with an @ are left out, as strangers would be repeating mentions meant for somebody
  // else.
  const texts = lines.flatMap(scene => scene.lines.map(line => line.text)).filter(text => !text.includes('@'));
  const next = scatter(1);
  // Counted back from now so that the last message, with index 99,999, lies two and a half minutes
  // ago.
  const start = Date.now() - messageCount * minutesBetween * 60_000;
  return Array.from({ length: messageCount }, (_, index) =>
    db(messages).insert({
      id: steadyId(`message large ${index}`),
      community_id,
      channel_id: longestChannel,
      author_id: strangerAt(Math.floor(next() ** 3 * 400)).id,
      body: texts[Math.floor(next() * texts.length)]!,
      sequence: index + 1,
      created_at: new Date(start + index * minutesBetween * 60_000).toISOString(),
    }),
  );
}
