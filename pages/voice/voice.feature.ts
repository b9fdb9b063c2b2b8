import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { voiceKeys } from '#shell/keyboard/windowKeys.ts';
import { voicePresence } from './rooms/visibleVoiceRooms.ts';
import { voiceSession } from './session/voiceSession.ts';
import type { VoiceStatus } from './session/voiceSnapshot.ts';

/** Also on the way in or back. */
const inRoom: readonly VoiceStatus[] = ['requesting_token', 'connecting', 'connected', 'reconnecting'];

export const feature: Feature = {
  name: 'voice',
  keeps: [voiceSession],
  provides: [
    provide(
      voiceKeys,
      kept('voiceKeysOfRoom', ({ use }) => {
        const voice = use(voiceSession);
        const isThere = () => inRoom.includes(voice.getSnapshot().status);
        return {
          toggleMute: () => isThere() && void voice.service?.setMuted(!voice.getSnapshot().muted),
          toggleDeafen: () => isThere() && void voice.service?.setDeafened(!voice.getSnapshot().deafened),
        };
      }),
    ),
    provide(
      voicePresence,
      kept('ownVoicePresence', ({ use }) =>
        deriveStore({ voice: use(voiceSession) }, ({ voice: { roomContext, participants } }) => ({
          occupancy: new Map(),
          own: roomContext && { channelId: roomContext.channelId, participants },
        })),
      ),
    ),
  ],
};
