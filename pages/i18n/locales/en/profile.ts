export const profile = {
  'accessibility.cover': '{{name}}’s cover photo',
  'accessibility.namedProfile': '{{name}}’s profile',
  'accessibility.openActivity': 'Open {{title}}',
  'camera.changePhoto': 'Change profile photo',
  'popover.preview': 'Profile preview for {{name}}',
  'popover.status': '{{name}}: {{status}}',
} as const;
