import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { memberActions } from '#shell/menus/menuServices.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';
import { searchPeople } from './people/searchPeople.tsx';
import { followedUsers } from './relations/followedUsers.ts';
import { listRelationActions } from './relations/listRelationActions.ts';

export const feature: Feature = {
  name: 'profiles',
  adds: [
    add(layers, 50, {
      name: 'profileCard',
      load: async () => (await import('./card/ProfileCardLayer.tsx')).ProfileCardLayer,
    }),
    add(memberActions, 10, listRelationActions),
    add(paletteSources, 10, searchPeople),
  ],
  start: (_, userId) => followedUsers.keep(userId),
};
