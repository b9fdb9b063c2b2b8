import { layers } from '#shell/frame/framePlaces.ts';
import { publicHandles } from '#shell/frame/publicHandles.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { memberActions } from '#shell/menus/menuServices.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';
import { publicHandleService } from './handles/publicHandleService.ts';
import { searchPeople } from './people/searchPeople.tsx';
import { followedUsers } from './relations/followedUsers.ts';
import { listRelationActions } from './relations/listRelationActions.ts';

export const feature: Feature = {
  name: 'profiles',
  provides: [provide(publicHandles, publicHandleService)],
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
