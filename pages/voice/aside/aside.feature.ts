import { deriveStore } from '#core/state/deriveStore.ts';
import { communityAside } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { deviceChoices } from '#shell/notices/deviceChoices.ts';
import { isRoomShown } from '../rooms/isRoomShown.ts';
import { fadingMarks } from './fadingMarks.ts';

const isRoomAsideOpen = kept('isRoomAsideOpen', ({ use }) =>
  deriveStore(
    { isShown: use(isRoomShown), isChosen: deviceChoices.participantsRail },
    ({ isShown, isChosen }) => isShown && isChosen,
  ),
);

export const feature: Feature = {
  name: 'voiceAside',
  keeps: [fadingMarks],
  adds: [
    add(communityAside, 20, {
      name: 'voiceRoom',
      load: async () => (await import('./VoiceParticipantsRail.tsx')).VoiceParticipantsRail,
      when: isRoomAsideOpen,
    }),
  ],
};
