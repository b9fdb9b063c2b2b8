import type { ProfilePrivacySettings } from '#people/privacy/profilePrivacy.ts';
import type { FriendRequestPrivacy } from '#people/privacy/safetyCenterSettings.ts';

/** Who may get in touch with somebody, and see them. */
export interface Reach {
  readonly requests: FriendRequestPrivacy;
  readonly messages: 'everyone' | 'friends' | 'no_one';
  readonly profile: ProfilePrivacySettings['visibility'];
  readonly isOnlineShown: boolean;
}

export type Circle = 'everyone' | 'communities' | 'friends';

/** What people of one circle can do, and see. Friends need no request. */
export function reachOf(circle: Circle, { requests, messages, profile, isOnlineShown }: Reach) {
  const canSee =
    profile === 'everyone' || circle === 'friends' || (profile === 'shared_communities' && circle !== 'everyone');
  const canAsk = requests === 'everyone' || (requests === 'community_members' && circle === 'communities');
  const canWrite = messages === 'everyone' || (messages === 'friends' && circle === 'friends');
  return { canSee, canWrite, canAsk: circle === 'friends' ? undefined : canAsk, isOnline: canSee && isOnlineShown };
}
