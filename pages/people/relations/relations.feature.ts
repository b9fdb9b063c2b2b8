import { memberActions } from '#communities/menus/menuServices.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';
import { publicHandleService } from '../handles/publicHandleService.ts';
import { publicHandles } from '../handles/publicHandles.ts';
import { searchPeople } from '../search/searchPeople.tsx';
import { followedUsers } from './followedUsers.ts';
import { listRelationActions } from './listRelationActions.ts';

export const feature: Feature = {
  name: 'profiles',
  provides: [provide(publicHandles, publicHandleService)],
  adds: [
    add(layers, 50, {
      name: 'profileCard',
      load: async () => (await import('../card/UserProfilePopover.tsx')).UserProfilePopover,
    }),
    add(memberActions, 10, listRelationActions),
    add(paletteSources, 10, searchPeople),
  ],
  keeps: [followedUsers],
};
