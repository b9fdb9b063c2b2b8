/**
 * Collects English text for profile pages, preview cards, friend requests and rewards, then
 * exposes its type as a member of `English`. Several strings are whole patterns around a name:
 * `name` "Ada" turns `accessibility.cover` into "Ada’s cover photo". The tokens have to match the
 * values passed by the caller, so renaming `{{name}}` is a change on both sides.
 * `rewardRule.place` with `place` 3 reads "Place 3 in the league of the month".
 */
export const profile = {
  'accessibility.cover': '{{name}}’s cover photo',
  'accessibility.namedProfile': '{{name}}’s profile',
  'accessibility.openActivity': 'Open {{title}}',
  'camera.changePhoto': 'Change profile photo',
  'card.blocked': 'This person is blocked. You don’t see what they write.',
  'card.memberSince': 'On Corvela since {{date}}',
  'friend.accept': 'Accept request',
  'friend.cancel': 'Cancel request',
  'friend.decline': 'Decline request',
  'friend.removeBody': 'To be friends again, one of you has to ask.',
  'friend.removeTitle': 'Remove {{name}} from your friends?',
  'popover.preview': 'Profile preview for {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'reward.celebration': 'With a celebration in Corvela',
  'reward.email': 'By email',
  'reward.featured': 'Featured',
  'reward.full': 'Your profile has no room for another one.',
  'reward.history': 'It’s no longer among your rewards.',
  'reward.honorary': 'Honorary plan',
  'reward.next': 'Next reward',
  'reward.pin': 'Pin to profile',
  'reward.pinned': 'It’s on your profile now.',
  'reward.revoked': 'This reward was withdrawn',
  'reward.settings': 'Reward notifications',
  'reward.share': 'Share reward',
  'reward.shared': 'Link copied',
  'reward.system': 'As a system notification',
  'reward.unavailable': 'That isn’t possible right now. Try again later.',
  'reward.view': 'View',
  'reward.won': 'You won a reward',
  'rewardRule.legend': 'Legend of the league',
  'rewardRule.place': 'Place {{place}} in the league of the month',
  'rewardRule.podium': 'On the podium of the league',
  'rewardRule.reward': 'Reward',
  'rewardRule.star': 'Star of the league',
  'search.everybody': 'People on Corvela',
} as const;

/**
 * The file's `export` makes it a module, which is what lets this block extend the existing module
 * instead of declaring a new one.
 */
declare module '../../catalogues/english.ts' {
  interface English {
    /**
     * Since the object is `as const`, this member carries the exact strings, tokens included, and
     * not just `string`.
     */
    readonly profile: typeof profile;
  }
}
