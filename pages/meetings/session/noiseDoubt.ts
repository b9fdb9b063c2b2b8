import type { MessageKey } from '#i18n/locales/messages.ts';
import type { NoiseShieldSnapshot } from '#voice/noise/noiseShieldState.ts';

type Noise = Pick<NoiseShieldSnapshot, 'requestedMode' | 'appliedMode' | 'fallbackReason'>;

/** Why the others hear more noise than the person has chosen, as a key of the meetings' texts. */
export function noiseDoubt({ requestedMode, appliedMode, fallbackReason }: Noise): MessageKey<'meetings'> | undefined {
  if (fallbackReason === null || appliedMode === requestedMode) return undefined;
  return appliedMode === 'off' ? 'dock.noiseFailed' : 'dock.noiseFallback';
}
