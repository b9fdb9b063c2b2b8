import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { bool, fail, now, table, uuid } from '../../core/schema.ts';
import { may } from '../communities/communities.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { hasBlocked } from '../people/relations.ts';
import { isReadable, messages, requireMessage } from './messages.ts';

export const channel_message_pins = table({
  channel_id: uuid.pk.refs('channels', 'cascade'),
  message_id: uuid.refs('messages', 'cascade'),
  pinned_by: uuid.refs('profiles', 'cascade'),
  created_at: now,
});

/** Whether the pinned message is called `id` was never agreed; without a name that pages know, it doesn't show. */
export const read_channel_message_pin_v1 = rpc({ target_channel_id: uuid }, ({ db, uid }, args) => {
  const pin = db(channel_message_pins).get(args.target_channel_id);
  const message = pin && db(messages).get(pin.message_id);
  if (!message || message.deleted_at || !isReadable(db, message.id, uid)) return null;
  const isHidden = uid !== null && hasBlocked(db, uid, message.author_id);
  // Without it the message itself is read for its words.
  return { id: message.id, ...beyond({ excerpt: isHidden ? '' : excerptOf(message.body) }) };
});

export const set_channel_message_pin_v1 = rpc(
  { target_channel_id: uuid, target_message_id: uuid, pinned: bool },
  ({ db, me }, { target_channel_id: channel_id, target_message_id: message_id, pinned }) => {
    const { message, channel } = requireMessage(db, message_id, me);
    const place = { community_id: channel.community_id, channel };
    if (channel.id !== channel_id || message.deleted_at) fail('MESSAGE_PIN_INVALID', '23514');
    if (!may(db, me, 'manageChannels', place) && !may(db, me, 'moderateMessages', place)) {
      fail('MESSAGE_PIN_FORBIDDEN', '42501');
    }
    if (pinned) db(channel_message_pins).upsert({ channel_id, message_id, pinned_by: me });
    else db(channel_message_pins).delete({ channel_id, message_id });
    return true;
  },
);
