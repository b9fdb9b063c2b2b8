import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { list, uuid } from '../../core/schema.ts';
import { eventIn } from '../communities/eventSharing.ts';
import { isReadable } from './messages.ts';
import { pollIn } from './polls.ts';
import { threadOn } from './threads.ts';

/** What hangs on messages besides their text. */
export const list_message_extras = rpc({ message_ids: list(uuid) }, ({ db, me }, args) => {
  const readable = args.message_ids.slice(0, 100).filter(message => isReadable(db, message, me));
  return readable.flatMap(message_id => {
    const poll = pollIn(db, message_id, me);
    const thread = threadOn(db, message_id, me);
    const shared_event = eventIn(db, message_id, me);
    return poll || thread || shared_event ? [{ message_id, poll, shared_event, ...beyond({ thread }) }] : [];
  });
});
