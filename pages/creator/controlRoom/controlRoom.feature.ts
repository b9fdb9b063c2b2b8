import { channelListFoot } from '#communities/sidebar/channelListFoot.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { ownStream } from '#live/broadcast/ownStream.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { closingQuestion } from './closingQuestion.ts';

const load = async () => (await import('./BroadcastBar.tsx')).BroadcastBar;

/** The id of the person's broadcast, once others can see it. */
const shownBroadcast = kept('shownBroadcast', ({ use }) =>
  deriveStore({ own: use(preparedBroadcast), live: use(ownStream) }, ({ own, live }) =>
    own !== null && own.id === live ? live : null,
  ),
);

const isBroadcasting = kept('isBroadcasting', ({ use }) =>
  deriveStore({ id: use(shownBroadcast) }, ({ id }) => id !== null),
);

/** Where the list of channels is open, the bar stands there; the control room has all of it and more. */
const isBroadcastingElsewhere = kept('isBroadcastingElsewhere', ({ use, navigation }) =>
  deriveStore({ id: use(shownBroadcast), place: navigation }, ({ id, place }) => {
    const isSeen = place.view === 'live' && (place.studioSessionId === id || place.liveSessionId === id);
    return id !== null && place.view !== 'community' && !isSeen;
  }),
);

export const feature: Feature = {
  name: 'controlRoom',
  keeps: [closingQuestion],
  adds: [
    add(channelListFoot, 15, { name: 'broadcastBar', load, when: isBroadcasting }),
    add(sidebarFoot, 22, { name: 'broadcastBar', load, when: isBroadcastingElsewhere }),
  ],
};
