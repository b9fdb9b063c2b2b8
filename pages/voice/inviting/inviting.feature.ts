import { memberActions } from '#communities/menus/menuServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { listInvitingActions } from './listInvitingActions.ts';

export const feature: Feature = {
  name: 'voiceInviting',
  adds: [add(memberActions, 5, listInvitingActions)],
};
