import { topic } from '../../core/module.ts';
import { canViewChannel, channels, isMember } from '../communities/communities.ts';

/** Who is here. */
export const communityPresence = topic('presence:community:', (community, who, db) => isMember(db, community, who.uid));

/** Who is typing; the rest of the name is `<community>:channel:<channel>`. */
export const typingInChannel = topic('typing:community:', (place, who, db) => {
  const [community, , id = ''] = place.split(':');
  const channel = db(channels).get(id);
  return (
    channel?.community_id === community && isMember(db, community!, who.uid) && canViewChannel(db, channel!, who.uid)
  );
});
