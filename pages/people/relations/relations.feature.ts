import { memberActions } from '#communities/menus/menuServices.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { publicAddresses } from '#shell/navigation/navigationServices.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';
import { publicAddressService } from '../addresses/publicAddressService.ts';
import { publicHandleService } from '../handles/publicHandleService.ts';
import { publicHandles } from '../handles/publicHandles.ts';
import { searchPeople } from '../search/searchPeople.tsx';
import { followedUsers } from './followedUsers.ts';
import { listRelationActions } from './listRelationActions.ts';

export const feature: Feature = {
  name: 'profiles',
  provides: [provide(publicHandles, publicHandleService), provide(publicAddresses, publicAddressService)],
  adds: [
    add(layers, 50, {
      name: 'profileCard',
      load: async () => (await import('../card/ProfileCardLayer.tsx')).ProfileCardLayer,
    }),
    add(memberActions, 10, listRelationActions),
    add(paletteSources, 10, searchPeople),
  ],
  keeps: [followedUsers],
};
