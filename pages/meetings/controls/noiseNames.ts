/** How the ways to keep noise out are called, as keys of the voice texts. */
export const noiseNames = {
  off: 'connectedMeeting.shieldOff',
  standard: 'connectedMeeting.shieldStandard',
  enhanced: 'connectedMeeting.shieldEnhanced',
  'voice-focus': 'connectedMeeting.shieldFocus',
} as const;
