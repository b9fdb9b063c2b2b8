import { isVoiceChannelOpen } from '#communities/joined/openChannelKind.ts';
import { communityMain } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'voiceRoom',
  adds: [
    add(communityMain, 20, {
      name: 'voiceRoom',
      load: async () => (await import('./VoiceRoomHost.tsx')).VoiceRoomHost,
      when: isVoiceChannelOpen,
    }),
  ],
};
