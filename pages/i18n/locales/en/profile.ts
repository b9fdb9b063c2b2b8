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
  'search.everybody': 'People on Corvela',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly profile: typeof profile;
  }
}
