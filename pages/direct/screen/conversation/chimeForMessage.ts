import { playTones } from '#core/platform/playTones.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { isQuietHoursSoundOnly, routeNotification } from '#notifications/routing/notificationRouting.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { getVoiceAudioContext, unlockVoiceAudioContext } from '#voice/devices/voiceAudioContext.ts';

const tones = [
  { frequency: 880, at: 0, length: 0.12, level: 0.11 },
  { frequency: 1174.66, at: 0.07, length: 0.12, level: 0.11 },
];
const shortestPause = 450;
let lastTime = Number.NEGATIVE_INFINITY;

/** Two quiet tones for a message in the open conversation, unless the person wants no sounds now. */
export function chimeForMessage({ use }: Shell, channelMuted: boolean): void {
  const { notificationSettings } = settingsService.getSettings();
  // Whether notices may appear outside the window says nothing about sounds in it.
  const settings = { ...notificationSettings, nativeDesktopEnabled: true };
  const policy = use(notificationPolicyStateService).getSnapshot();
  const isWanted = routeNotification({ category: 'direct_message', settings, channelMuted }, policy).desktop;
  if (!isWanted || !settings.soundEnabled || isQuietHoursSoundOnly(settings, false)) return;
  const now = performance.now();
  if (now - lastTime < shortestPause) return;
  lastTime = now;
  unlockVoiceAudioContext();
  const audio = getVoiceAudioContext();
  if (audio) playTones(audio, tones);
}
