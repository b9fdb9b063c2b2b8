import { rpc } from '../../core/module.ts';
import { list, uuid } from '../../core/schema.ts';
import { nameOf } from '../people/profiles.ts';
import { isReadable, messages } from './messages.ts';
import { message_reactions } from './reactions.ts';
import { message_threads } from './threads.ts';

/** Who is behind the numbers below a message: the latest to react and to answer in its thread. */
export const list_feed_engagement_people_v2 = rpc({ target_message_ids: list(uuid) }, ({ db, me }, args) => {
  const readable = args.target_message_ids.slice(0, 100).filter(message => isReadable(db, message, me));
  return readable.flatMap(message_id => {
    const reactions = db(message_reactions).where({ message_id });
    const thread = db(message_threads).find({ parent_message_id: message_id });
    const replies = thread ? db(messages).where({ thread_id: thread.id, deleted_at: null }) : [];
    const authors = new Set(replies.map(reply => reply.author_id));
    const named = (user_id: string) => ({ message_id, user_id, display_name: nameOf(db, user_id) });
    return [
      ...reactions.slice(-3).map(({ user_id, emoji: reaction_emoji }) => {
        return { ...named(user_id), kind: 'reaction', participant_count: reactions.length, reaction_emoji };
      }),
      ...[...authors].slice(-3).map(user => ({ ...named(user), kind: 'comment', participant_count: authors.size })),
    ];
  });
});
