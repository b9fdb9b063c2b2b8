import type { Database } from '../../core/database.ts';
import { every, type Services, seed } from '../../core/module.ts';
import { currentTime } from '../../core/schema.ts';
import { channel_subscription_offers } from '../../modules/creator/subscriptionOffers.ts';
import { channel_subscriptions } from '../../modules/creator/subscriptions.ts';
import { creator_ad_preferences } from '../../modules/live/adBreaks.ts';
import { addChatMessage, live_channel_chat_messages_v1 } from '../../modules/live/liveChat.ts';
import { community_live_screen_sessions } from '../../modules/live/shares.ts';
import { live_viewers } from '../../modules/live/viewers.ts';
import { broadcastIdOf, broadcasts } from '../broadcasts.ts';
import { creators, streamIdOf } from '../creators.ts';
import { idOf } from '../people.ts';
import { type Line, readScript } from '../readScript.ts';
import { strangerAt } from '../strangers.ts';
import { channelEmojiId } from './addChannelEmojis.ts';
import { addTranslation } from './addConversation.ts';
import { forever } from './forever.ts';

/** Emojis of a channel stand in the script by their names. */
const writeEmojis = (line: Line): Line => ({
  ...line,
  text: line.text.replace(/:(\w+):/g, (_, name: string) => `:zvemoji_${channelEmojiId(name)}:`),
});
const scenes = new Map(readScript('streams').map(({ place, lines }) => [place, lines.map(writeEmojis)]));

/** Every stream of the world, with the name of its talk in the script. */
const streams = [
  ...broadcasts.map(plan => ({ id: broadcastIdOf(plan), talk: plan.who as string })),
  ...creators.flatMap(({ live }) => (live ? { id: streamIdOf(live), talk: live.title } : [])),
];

/** Somebody of the cast, `host` for whoever is live, or one of the strangers by their number, such as `viewer12`. */
function findAuthor(name: string, hostId: string): string {
  if (name === 'host') return hostId;
  const [, number] = /^viewer(\d+)$/.exec(name) ?? [];
  return number ? strangerAt(Number(number)).id : idOf(name);
}

function sayIn(db: Database, session_id: string, line: Line, created_at = currentTime()): void {
  const share = db(community_live_screen_sessions).need(session_id);
  const author_id = findAuthor(line.author, share.broadcaster_user_id);
  addChatMessage(db, share, { author_id, body: line.text, created_at });
  addTranslation(db, line);
}

/** Who pays for whose channel, in which tier and for how many months. */
const supporters = [
  ['mira', 'sofia', 1, 2],
  ['mira', 'noor', 2, 13],
  ['mira', 'lena', 2, 7],
  ['mira', 'elif', 1, 4],
  ['tomas', 'amara', 3, 12],
  ['tomas', 'oskar', 1, 1],
  ['anya', 'pavel', 2, 6],
  ['anya', 'mira', 1, 3],
  ['emre', 'deniz', 1, 5],
] as const;

const month = 30 * 86_400_000;
const inMonths = (months: number) => new Date(Date.now() + months * month).toISOString();

/** What was said beside the streams before somebody looks, and who supports them. */
export function addStreamTalk({ db }: Services): void {
  for (const [creator, supporter, tier, months] of supporters) {
    const people = { publisher_id: idOf(creator), subscriber_id: idOf(supporter) };
    const period = { began_at: inMonths(-months), period_ends_at: inMonths(0.5) };
    db(channel_subscriptions).insert({ ...people, tier, ...period });
  }
  for (const creator of new Set(supporters.map(([creator]) => creator))) {
    db(channel_subscription_offers).insert({ publisher_id: idOf(creator) });
  }
  for (const { id, talk } of streams) {
    for (const [index, line] of scenes.get(talk)!.entries()) {
      // What is said within a minute keeps its order.
      sayIn(db, id, line, new Date(line.at.getTime() + index).toISOString());
    }
  }
}

const halfAnHour = 1_800_000;

const listWatched = (db: Database) =>
  streams.filter(({ id }) => db(live_viewers).has(viewer => viewer.session_id === id && viewer.seen_at < forever));

/** Those who are live let ads run as often as they may. */
export const streamAds = seed(({ db }) => {
  for (const { who } of broadcasts) {
    db(creator_ad_preferences).insert({ creator_id: idOf(who), frequency_mode: 'TWO_PER_HOUR' });
  }
});

/** And the others go on talking. */
export const streamTalk = every(6_000, ({ db }) => {
  for (const { id: session_id, talk } of listWatched(db)) {
    const said = db(live_channel_chat_messages_v1).where({ session_id });
    const isFresh = ({ text }: Line) =>
      said.some(({ body, created_at }) => body === text && Date.now() - Date.parse(created_at) < halfAnHour);
    const next = scenes.get(`${talk}, later`)!.find(line => !isFresh(line));
    if (next) db.transaction(() => sayIn(db, session_id, next));
  }
});
