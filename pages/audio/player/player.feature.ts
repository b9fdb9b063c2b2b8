import { deriveStore } from '#core/state/deriveStore.ts';
import { docks } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { audioPlayerService } from './audioPlayerService.ts';

const isListening = kept('isListening', ({ use }) =>
  deriveStore({ player: use(audioPlayerService) }, ({ player }) => player.item !== null),
);

export const feature: Feature = {
  name: 'audioPlayer',
  keeps: [audioPlayerService],
  adds: [
    add(docks, 10, {
      name: 'audioPlayer',
      load: async () => (await import('./AudioMiniPlayer.tsx')).AudioMiniPlayer,
      when: isListening,
    }),
  ],
};
