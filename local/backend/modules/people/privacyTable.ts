import { bool, oneOf, table, uuid } from '../../core/schema.ts';

export const visibility = oneOf('everyone', 'shared_communities', 'friends');
export const audience = oneOf('everyone', 'friends', 'no_one');
export const profileParts = {
  show_online_status: bool.default(true),
  show_location: bool.default(true),
  show_timezone: bool.default(true),
  show_activity: bool.default(true),
  show_media: bool.default(true),
  show_communities: bool.default(true),
  show_friends: bool.default(true),
  show_follows: bool.default(true),
  show_audio: bool.default(true),
};
export const profile_privacy = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  profile_visibility: visibility.default('everyone'),
  ...profileParts,
  direct_messages: audience.default('everyone'),
  share_read_receipts: bool.default(true),
  search_indexing: bool.default(false),
});
