import { playTones } from '#core/platform/playTones.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { mayBeHeard } from '#notifications/routing/notificationRouting.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { getVoiceAudioContext, unlockVoiceAudioContext } from '#voice/devices/voiceAudioContext.ts';

const tones = [659.25, 830.61, 987.77, 1318.51].map((frequency, at) => ({
  frequency,
  at: at * 0.09,
  length: 0.32,
  level: 0.07,
}));

export function playGiftSound(): void {
  unlockVoiceAudioContext();
  const audio = getVoiceAudioContext();
  if (audio) playTones(audio, tones);
}

const metGifts = kept('metGifts', () => new Set<string>());

/** Sounds once for each gift, also for those who leave its stream and come back, and never when somebody wants silence. */
export function chimeForGift({ use }: Shell, giftId: string, isWanted: boolean): void {
  const met = use(metGifts);
  if (met.has(giftId)) return;
  met.add(giftId);
  const policy = use(notificationPolicyStateService).getSnapshot();
  if (isWanted && mayBeHeard({ category: 'system' }, policy)) playGiftSound();
}
