import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, int, list, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { may } from '../communities/communities.ts';
import { isReadable, requireMessage } from './messages.ts';

export const polls = table(
  {
    id,
    message_id: uuid.unique.refs('messages', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    question: text,
    allow_multiple: bool,
    closes_at: time.null,
    closed_at: time.null,
    created_at: now,
  },
  { read: (poll, who, db) => isReadable(db, poll.message_id, who.uid) },
);
export const poll_options = table({ id, poll_id: uuid.refs('polls', 'cascade'), text, position: int });
export const poll_votes = table(
  {
    option_id: uuid.pk.refs('poll_options', 'cascade').beyond,
    user_id: uuid.pk.refs('profiles', 'cascade'),
    /** In the key, so that people also hear of a vote that is taken back. */
    poll_id: uuid.pk.refs('polls', 'cascade'),
  },
  {
    read: (vote, who, db) => {
      const poll = db(polls).get(vote.poll_id);
      return poll !== undefined && isReadable(db, poll.message_id, who.uid);
    },
  },
);
type Poll = Row<typeof polls>;

export function pollIn(db: Database, message_id: string, viewer: string) {
  const poll = db(polls).find({ message_id });
  return poll ? stateOf(db, poll, viewer) : null;
}

function stateOf(db: Database, poll: Poll, viewer: string) {
  const options = db(poll_options).where({ poll_id: poll.id });
  return {
    id: poll.id,
    messageId: poll.message_id,
    question: poll.question,
    allowMultiple: poll.allow_multiple,
    closesAt: poll.closes_at,
    closedAt: poll.closed_at,
    createdAt: poll.created_at,
    options: options.map(({ id: option_id, text, position }) => ({
      id: option_id,
      text,
      position,
      voteCount: db(poll_votes).where({ option_id }).length,
      votedByCurrentUser: db(poll_votes).has({ option_id, user_id: viewer }),
    })),
  };
}

function requirePoll(db: Database, poll_id: string, viewer: string): Poll {
  const poll = db(polls).get(poll_id) ?? fail('POLL_NOT_FOUND', '42501');
  requireMessage(db, poll.message_id, viewer);
  return poll;
}
function isClosed(poll: Poll): boolean {
  return poll.closed_at !== null || (poll.closes_at !== null && poll.closes_at <= currentTime());
}

export const create_poll_atomic = rpc(
  {
    target_message_id: uuid,
    poll_question: text,
    option_texts: list(text),
    allow_multiple_choices: bool,
    poll_closes_at: time.null,
  },
  ({ db, me }, args) => {
    const { message } = requireMessage(db, args.target_message_id, me);
    const question = args.poll_question.trim();
    const options = args.option_texts.map(option => option.trim()).filter(Boolean);
    const distinct = new Set(options.map(option => option.toLocaleLowerCase()));
    const isSound = question && options.length >= 2 && options.length <= 10 && distinct.size === options.length;
    if (message.author_id !== me) fail('POLL_CREATE_FORBIDDEN', '42501');
    if (!isSound || (args.poll_closes_at && args.poll_closes_at <= currentTime())) fail('POLL_INVALID', '23514');
    const poll = db(polls).insert({
      message_id: message.id,
      author_id: me,
      question,
      allow_multiple: args.allow_multiple_choices,
      closes_at: args.poll_closes_at,
    });
    for (const [position, text] of options.entries()) db(poll_options).insert({ poll_id: poll.id, text, position });
    return stateOf(db, poll, me);
  },
);

export const get_poll_state = rpc({ target_poll_id: uuid }, ({ db, me }, args) =>
  stateOf(db, requirePoll(db, args.target_poll_id, me), me),
);

export const toggle_poll_vote = rpc(
  { target_poll_id: uuid, target_option_id: uuid },
  ({ db, me: user_id }, { target_poll_id: poll_id, target_option_id: option_id }) => {
    const poll = requirePoll(db, poll_id, user_id);
    if (isClosed(poll)) fail('POLL_CLOSED');
    if (db(poll_options).get(option_id)?.poll_id !== poll_id) fail('POLL_OPTION_NOT_FOUND');
    if (!db(poll_votes).delete({ option_id, user_id }).length) {
      if (!poll.allow_multiple) db(poll_votes).delete({ poll_id, user_id });
      db(poll_votes).insert({ option_id, user_id, poll_id });
    }
    return stateOf(db, poll, user_id);
  },
);

export const close_poll = rpc({ target_poll_id: uuid }, ({ db, me }, args) => {
  const poll = requirePoll(db, args.target_poll_id, me);
  const { channel } = requireMessage(db, poll.message_id, me);
  if (poll.author_id !== me && !may(db, me, 'moderateMessages', { community_id: channel.community_id, channel })) {
    fail('POLL_CLOSE_FORBIDDEN', '42501');
  }
  const [closed] = db(polls).update({ id: poll.id }, { closed_at: poll.closed_at ?? currentTime() });
  return stateOf(db, closed!, me);
});
