export const businessCommunity = {
  'action.join': 'Join community',
  'action.none': 'Currently unavailable',
  'action.open': 'Open community',
  'action.pending': 'Request sent',
  'action.request': 'Request to join',
  'choose.none': 'No community',
  'choose.verb': 'Choose a community',
  'choosing.COMMON_CONTROL_REQUIRED': 'You can only choose a community that is yours.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Only the owner of a business chooses its community.',
  'choosing.VERSION_CONFLICT': 'Somebody has changed this meanwhile. Take another look.',
  'kind.podcast': 'Podcast community',
  'kind.radio': 'Radio community',
  'kind.text': 'Join the conversation and share ideas.',
  pending: 'Your request was sent and is waiting for the community administrators to review it.',
  reload: 'Reload community',
  title: 'Business community',
  unavailable: 'The community is temporarily unavailable. Try again.',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly businessCommunity: typeof businessCommunity;
  }
}
