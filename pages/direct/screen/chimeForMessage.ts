import { playTones } from '#core/platform/playTones.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { mayBeHeard } from '#notifications/routing/notificationRouting.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { getVoiceAudioContext, unlockVoiceAudioContext } from '#voice/devices/voiceAudioContext.ts';

const tones = [
  { frequency: 880, at: 0, length: 0.12, level: 0.11 },
  { frequency: 1174.66, at: 0.07, length: 0.12, level: 0.11 },
];
const shortestPause = 450;
let lastTime = Number.NEGATIVE_INFINITY;

/** Two quiet tones for a message in the open conversation or on a card, unless the person wants no sounds now. */
export function chimeForMessage({ use }: Pick<Shell, 'use'>, channelMuted: boolean): void {
  const policy = use(notificationPolicyStateService).getSnapshot();
  if (!mayBeHeard({ category: 'direct_message', channelMuted }, policy)) return;
  const now = performance.now();
  if (now - lastTime < shortestPause) return;
  lastTime = now;
  unlockVoiceAudioContext();
  const audio = getVoiceAudioContext();
  if (audio) playTones(audio, tones);
}
