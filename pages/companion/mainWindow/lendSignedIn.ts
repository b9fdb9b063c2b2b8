import { deriveStore } from '#core/state/deriveStore.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { Destination } from '#shell/navigation/places.ts';

export const lendSignedIn = ({ userId, navigation, use }: Shell) => ({
  ...deriveStore({ isLocked: use(quickLock) }, ({ isLocked }) => ({ userId, isLocked })),
  actions: {
    open(place: Destination) {
      void navigation.open(place);
      return { ok: true, data: undefined } as const;
    },
  },
});
