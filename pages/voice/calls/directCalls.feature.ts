import { deriveStore } from '#core/state/deriveStore.ts';
import { conversationTop } from '#direct/screen/conversationTop.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { callInvitations } from '../ringing/callInvitations.ts';
import { isCallOf, ownCall } from './ownCall.ts';
import { callReports } from './parts/callReports.ts';
import { everyInvitation } from './parts/everyInvitation.ts';
import { groupCallHere } from './parts/groupCallHere.ts';

/** Whether the person looks at the conversation where their call goes on. */
const isCallHere = kept('isCallHere', ({ use, navigation }) =>
  deriveStore(
    { call: use(ownCall), place: navigation },
    ({ call, place }) =>
      place.view === 'directMessages' && (isCallOf(call, place.conversationId) || isCallOf(call, place.groupId)),
  ),
);
const isCallElsewhere = kept('isCallElsewhere', ({ use }) =>
  deriveStore({ call: use(ownCall), isHere: use(isCallHere) }, ({ call, isHere }) => call !== undefined && !isHere),
);
const isCallStaged = kept('isCallStaged', ({ use }) =>
  deriveStore({ call: use(ownCall), isHere: use(isCallHere) }, ({ call, isHere }) => isHere && call?.isInRoom === true),
);
const isGroupCalling = kept('isGroupCalling', ({ use }) =>
  deriveStore({ group: use(groupCallHere) }, ({ group }) => group !== undefined),
);

export const feature: Feature = {
  name: 'ownCalls',
  keeps: [callReports],
  provides: [provide(callInvitations, everyInvitation)],
  adds: [
    add(sidebarFoot, 20, {
      name: 'callPanel',
      load: async () => (await import('./parts/DmActiveCallMiniPanel.tsx')).DmActiveCallMiniPanel,
      when: isCallElsewhere,
    }),
    add(conversationTop, 10, {
      name: 'callStage',
      load: async () => (await import('../room/CallStage.tsx')).CallStage,
      when: isCallStaged,
    }),
    add(conversationTop, 20, {
      name: 'groupCall',
      load: async () => (await import('./parts/RunningGroupCall.tsx')).RunningGroupCall,
      when: isGroupCalling,
    }),
  ],
};
