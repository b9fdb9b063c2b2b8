import { deriveStore } from '#core/state/deriveStore.ts';
import { docks } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { audioPlayer } from './audioPlayer.ts';

const isListening = kept('isListening', ({ use }) =>
  deriveStore({ player: use(audioPlayer) }, ({ player }) => player.item !== null),
);

export const feature: Feature = {
  name: 'audioPlayer',
  keeps: [audioPlayer],
  adds: [
    add(docks, 10, {
      name: 'audioPlayer',
      load: async () => (await import('./MiniPlayer.tsx')).MiniPlayer,
      when: isListening,
    }),
  ],
};
