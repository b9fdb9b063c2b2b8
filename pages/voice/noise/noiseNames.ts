import type { NoiseMode } from './noiseShieldState.ts';

/** How the modes are called, in the texts of `voice`. */
export const noiseNames = {
  off: 'connectedMeeting.shieldOff',
  standard: 'connectedMeeting.shieldStandard',
  enhanced: 'connectedMeeting.shieldEnhanced',
  'voice-focus': 'connectedMeeting.shieldFocus',
} as const satisfies Record<NoiseMode, string>;
