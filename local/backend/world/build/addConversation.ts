import type { Database } from '../../core/database.ts';
import type { Services } from '../../core/module.ts';
import { channel_message_products } from '../../modules/business/sharedProducts.ts';
import { attachments } from '../../modules/chat/attachments.ts';
import { forum_posts } from '../../modules/chat/forum.ts';
import { recordMentions } from '../../modules/chat/mentions.ts';
import { type Message, messages } from '../../modules/chat/messages.ts';
import { channel_message_pins } from '../../modules/chat/pins.ts';
import { poll_options, poll_votes, polls } from '../../modules/chat/polls.ts';
import { react } from '../../modules/chat/reactions.ts';
import { saved_messages } from '../../modules/chat/saved.ts';
import { tellAnswered } from '../../modules/chat/sending.ts';
import { message_threads, thread_read_states } from '../../modules/chat/threads.ts';
import { known_translations } from '../../modules/chat/translation.ts';
import { read_states } from '../../modules/chat/unread.ts';
import { type Channel, canViewChannel, channels, community_members } from '../../modules/communities/communities.ts';
import { message_feed_comments } from '../../modules/feed/comments.ts';
import { publish } from '../../modules/feed/posts.ts';
import { idOf } from '../people.ts';
import type { Line, Scene } from '../readScript.ts';
import { steadyId } from '../steadyId.ts';
import { freshSince } from './freshSince.ts';
import type { Picture } from './paint.ts';

/** What was said in one channel, with everything that hangs on it. */
export function addConversation(
  services: Services,
  key: string,
  { place, lines }: Scene,
  photos: Map<string, Picture>,
) {
  const { db } = services;
  const channel = db(channels).get(steadyId(`channel ${key} ${place}`));
  if (!channel) throw new Error(`${key} has no channel "${place}".`);
  const latestOf = new Map<string, Message>();
  let sequence = 0;

  const say = (line: Line, parent?: Message): Message => {
    const answered = line.answers ? latestOf.get(line.answers) : parent;
    if (line.answers && !answered) throw new Error(`Nothing by ${line.answers} to answer in ${place}: ${line.text}`);
    const created_at = line.at.toISOString();
    const isDeleted = line.remarks.includes('deleted');
    const message = db(messages).insert({
      id: steadyId(`message ${key} ${place} ${++sequence}`),
      community_id: channel.community_id,
      channel_id: channel.id,
      author_id: idOf(line.author),
      body: isDeleted ? '' : line.text,
      sequence,
      thread_id: parent && threadOf(parent),
      created_at,
      edited_at: line.remarks.includes('edited') ? created_at : null,
      deleted_at: isDeleted ? created_at : null,
      reply_to_message_id: answered?.id,
    });
    recordMentions(db, message);
    if (answered) tellAnswered(db, message, answered);
    for (const { emoji, by } of line.reactions) {
      for (const person of by) react(db, message, idOf(person), emoji, created_at);
    }
    for (const name of line.pictures) attach(services, message, name, photos.get(name));
    for (const person of line.savedBy) {
      db(saved_messages).insert({ user_id: idOf(person), message_id: message.id, created_at });
    }
    if (line.product) db(channel_message_products).insert(shareOf(message, line.product));
    addTranslation(db, line);
    if (!parent) latestOf.set(line.author, message);
    return message;
  };

  for (const line of lines) {
    const message = say(line);
    const pinned_by = message.author_id;
    if (line.remarks.includes('pinned')) {
      db(channel_message_pins).upsert({ channel_id: channel.id, message_id: message.id, pinned_by });
    }
    if (line.poll) addPoll(db, message, line.poll);
    if (
      channel.type === 'announcement' ||
      line.poll ||
      line.pictures.length ||
      line.comments.length ||
      line.savedBy.length
    ) {
      addToFeed(db, message, line);
    }
    if (line.replies.length || line.post) addThread(db, message, line, reply => say(reply, message));
  }
  markRead(db, channel);
}

/** A product of the workshop, as it was published first. */
export function shareOf({ id: message_id }: { id: string }, slug: string) {
  const product_id = steadyId(`product ${slug}`);
  const about = { productId: product_id, revisionId: steadyId(`revision ${slug}`), variantId: null, countryCode: null };
  return { message_id, product_id, target: { schemaVersion: 1, kind: 'product', ...about } } as const;
}

const threadOf = (message: Message) => steadyId(`thread ${message.id}`);

export function addTranslation(db: Database, { text: body, inEnglish }: Line): void {
  if (!inEnglish) return;
  const { from: from_language, text: translated } = inEnglish;
  db(known_translations).upsert({ body, language: 'en', from_language, translated });
}

export function attach({ db, storage }: Services, message: Message, name: string, picture: Picture | undefined): void {
  if (!picture) throw new Error(`There is no picture "${name}".`);
  const { content, width, height } = picture;
  const storage_path = `${message.community_id}/${message.channel_id}/${message.id}/${name}.webp`;
  storage.put('message-attachments', storage_path, content, 'image/webp');
  db(attachments).insert({
    message_id: message.id,
    uploader_id: message.author_id,
    storage_path,
    file_name: `${name}.webp`,
    mime_type: 'image/webp',
    size_bytes: content.length,
    attachment_type: 'image',
    width,
    height,
    scan_status: 'clean',
    status: 'attached',
    created_at: message.created_at,
  });
}

function addThread(db: Database, message: Message, line: Line, reply: (line: Line) => Message): void {
  const { community_id, channel_id, author_id, body, created_at } = message;
  const thread = { id: threadOf(message), community_id, channel_id, parent_message_id: message.id, created_at };
  db(message_threads).insert({ ...thread, name: line.post ?? [...body].slice(0, 70).join(''), created_by: author_id });
  const last = line.replies.map(reply).at(-1);
  if (!line.post) return;
  const post = { community_id, channel_id, parent_message_id: message.id, thread_id: thread.id, author_id, body };
  db(forum_posts).insert({ ...post, title: line.post, created_at, updated_at: last?.created_at ?? created_at });
}

/** What shows or asks something, its author also tells at home. */
function addToFeed(db: Database, message: Message, { at, comments }: Line): void {
  if (message.deleted_at) return;
  publish(db, message);
  for (const [place, { author, text: body }] of comments.entries()) {
    const created_at = new Date(Math.min(at.getTime() + (place + 1) * 4 * 60_000, Date.now())).toISOString();
    const client_message_id = steadyId(`comment ${message.id} ${place}`);
    db(message_feed_comments).insert({
      message_id: message.id,
      author_id: idOf(author),
      body,
      client_message_id,
      created_at,
    });
  }
}

function addPoll(db: Database, message: Message, { question, options }: NonNullable<Line['poll']>): void {
  const { id: message_id, author_id, created_at } = message;
  const poll = db(polls).insert({ message_id, author_id, question, allow_multiple: false, created_at });
  for (const [position, { text, by }] of options.entries()) {
    const option = db(poll_options).insert({ poll_id: poll.id, text, position });
    for (const person of by) db(poll_votes).insert({ option_id: option.id, poll_id: poll.id, user_id: idOf(person) });
  }
}

function markRead(db: Database, channel: Channel): void {
  const channel_id = channel.id;
  const said = db(messages).where({ channel_id, thread_id: null });
  const threads = db(message_threads).where({ channel_id });
  for (const { user_id } of db(community_members).where({ community_id: channel.community_id })) {
    const read = said.findLast(message => message.created_at < freshSince() || message.author_id === user_id);
    if (!read || !canViewChannel(db, channel, user_id)) continue;
    db(read_states).insert({ channel_id, user_id, last_read_message_id: read.id, last_read_at: read.created_at });
    for (const { id: thread_id } of threads) {
      db(thread_read_states).insert({ thread_id, user_id, last_read_at: freshSince() });
    }
  }
}
