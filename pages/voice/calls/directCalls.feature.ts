import { deriveStore } from '#core/state/deriveStore.ts';
import { conversationTop } from '#direct/screen/conversationTop.ts';
import { sidebarPieces } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { callInvitations } from '../ringing/callInvitations.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { directCalls } from './directCalls.ts';
import { everyInvitation } from './everyInvitation.ts';

/** Whether the person looks at the conversation where the call goes on. */
const isCallHere = kept('isCallHere', ({ use, navigation }) =>
  deriveStore(
    { calls: use(directCalls), place: navigation },
    ({ calls, place }) =>
      place.view === 'directMessages' && calls.active !== null && place.conversationId === calls.active.conversationId,
  ),
);
const isCallElsewhere = kept('isCallElsewhere', ({ use }) =>
  deriveStore(
    { calls: use(directCalls), isHere: use(isCallHere) },
    ({ calls, isHere }) => calls.active !== null && !isHere,
  ),
);
const isCallStaged = kept('isCallStaged', ({ use }) =>
  deriveStore(
    { voice: use(voiceSession), calls: use(directCalls), isHere: use(isCallHere) },
    ({ voice, calls, isHere }) => isHere && voice.roomName === `direct-call:${calls.active?.id}`,
  ),
);

export const feature: Feature = {
  name: 'directCalls',
  provides: [provide(callInvitations, everyInvitation)],
  adds: [
    add(sidebarPieces, 20, {
      name: 'callPanel',
      load: async () => (await import('./CallPanel.tsx')).CallPanel,
      when: isCallElsewhere,
    }),
    add(conversationTop, 10, {
      name: 'callStage',
      load: async () => (await import('../room/CallStage.tsx')).CallStage,
      when: isCallStaged,
    }),
  ],
};
