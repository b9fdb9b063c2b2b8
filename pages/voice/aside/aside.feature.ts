import { isVoiceChannelOpen } from '#communities/joined/openChannelKind.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { communityAside } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { deviceChoices } from '#shell/notices/deviceChoices.ts';

const isRoomAsideOpen = kept('isRoomAsideOpen', ({ use }) =>
  deriveStore(
    { isVoice: use(isVoiceChannelOpen), isChosen: deviceChoices.participantsRail },
    ({ isVoice, isChosen }) => isVoice && isChosen,
  ),
);

export const feature: Feature = {
  name: 'voiceAside',
  adds: [
    add(communityAside, 20, {
      name: 'voiceRoom',
      load: async () => (await import('./VoiceParticipantsRail.tsx')).VoiceParticipantsRail,
      when: isRoomAsideOpen,
    }),
  ],
};
