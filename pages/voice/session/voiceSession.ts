import { keptSession, type LiveSession } from '#shell/kernel/keptSession.ts';
import type { VoiceService } from './voiceService.ts';
import { idleVoice, type VoiceSessionSnapshot } from './voiceSnapshot.ts';

export type VoiceSession = LiveSession<VoiceSessionSnapshot, VoiceService>;

/** The one room that the signed-in person may be in, whatever screen they look at. It ends with the sign-in. */
export const voiceSession = keptSession<VoiceSessionSnapshot, VoiceService>(
  'voiceSession',
  idleVoice,
  async () => (await import('./voiceService.ts')).createVoiceService,
);
