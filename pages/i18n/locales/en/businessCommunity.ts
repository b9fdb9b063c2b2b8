export const businessCommunity = {
  'action.join': 'Join community',
  'action.none': 'Currently unavailable',
  'action.open': 'Open community',
  'action.pending': 'Request sent',
  'action.request': 'Request to join',
  'kind.podcast': 'Podcast community',
  'kind.radio': 'Radio community',
  'kind.text': 'Join the conversation and share ideas.',
  title: 'Business community',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly businessCommunity: typeof businessCommunity;
  }
}
