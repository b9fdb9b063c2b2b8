import { rpc } from '../../core/module.ts';
import { list, uuid } from '../../core/schema.ts';
import { message_reactions } from '../chat/reactions.ts';
import { nameOf } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { commentsFor } from './comments.ts';
import { isInFeed } from './posts.ts';

const mostFaces = 4;

/** Who is behind the numbers below a post: the latest to react and to comment. */
export const list_feed_engagement_people_v2 = rpc({ target_message_ids: list(uuid) }, ({ db, me }, args) => {
  const shown = args.target_message_ids.slice(0, 100).filter(message => isInFeed(db, message, me));
  return shown.flatMap(message_id => {
    const reactions = db(message_reactions)
      .where({ message_id })
      .filter(({ user_id }) => !areApart(db, me, user_id));
    const authors = new Set(commentsFor(db, message_id, me).map(comment => comment.author_id));
    const named = (user_id: string) => ({ message_id, user_id, display_name: nameOf(db, user_id) });
    return [
      ...reactions.slice(-mostFaces).map(({ user_id, emoji: reaction_emoji }) => {
        return { ...named(user_id), kind: 'reaction', participant_count: reactions.length, reaction_emoji };
      }),
      ...[...authors].slice(0, mostFaces).map(user => {
        return { ...named(user), kind: 'comment', participant_count: authors.size };
      }),
    ];
  });
});
