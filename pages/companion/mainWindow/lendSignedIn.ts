import { createStore } from '#core/state/store.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { Destination } from '#shell/navigation/places.ts';

export const lendSignedIn = ({ userId, navigation }: Shell) => ({
  ...createStore({ userId }),
  actions: {
    open(place: Destination) {
      void navigation.open(place);
      return { ok: true, data: undefined } as const;
    },
  },
});
