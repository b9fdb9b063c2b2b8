import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { sharingNotes } from '#voice/sharing/sharingNotes.ts';
import { showScreen } from '#voice/sharing/showScreen.ts';
import { borrow } from '../lending/borrow.ts';
import { runningRoom } from './runningRoom.ts';

export const lentRoom = kept('lentRoom', () => borrow(runningRoom));

/** Has the main window do what the parts of a call ask for: it holds the room. */
export const callFeature: Feature = {
  name: 'lentRoom',
  keeps: [lentRoom],
  adds: [
    add(sharingNotes, 10, {
      name: 'live',
      load: async () => (await import('./LentSharingNote.tsx')).LentSharingNote,
    }),
  ],
  provides: [
    provide(
      showScreen,
      kept('lentScreen', ({ use }): ReturnType<typeof showScreen.make> => {
        const { act } = use(lentRoom);
        return screen => act('showScreen', ...screen);
      }),
    ),
  ],
};
