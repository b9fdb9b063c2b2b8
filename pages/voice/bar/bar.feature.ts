/*
 * Places two bars at the foot of the channel list and of the sidebar: one for the room that
 * somebody is in, one for the way back into the last. Derived stores decide when each shows. The
 * conditions for the sidebar build on those for the channel list and exclude the community view,
 * so the same bar doesn't stand in both at once.
 */
import { channelListFoot } from '#communities/sidebar/channelListFoot.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { hasRoom } from '../rooms/isInRoom.ts';
import { lastRoom } from '../rooms/lastRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { wayBack } from './wayBack.ts';

/**
 * Follows the voice session, so the bar comes and goes with the room.
 */
const isVoiceRoomEntered = kept('isVoiceRoomEntered', ({ use }) =>
  deriveStore({ voice: use(voiceSession) }, ({ voice }) => {
    // Without a room the context is null. The empty object then leaves `communityId` undefined,
    // and the result is false.
    const { communityId, isWatching, isBroadcasting } = voice.roomContext ?? {};
    // Direct calls belong to no community, and are shown in their conversation. Streams have controls of their own.
    return hasRoom(voice) && Boolean(communityId) && !isWatching && !isBroadcasting;
  }),
);

/** Where the list of channels is open, the bar stands there. */
const isVoiceRoomElsewhere = kept('isVoiceRoomElsewhere', ({ use, navigation }) =>
  deriveStore(
    { isEntered: use(isVoiceRoomEntered), place: navigation },
    ({ isEntered, place }) => isEntered && place.view !== 'community',
  ),
);

const isWayBackOffered = kept('isVoiceWayBackOffered', ({ use }) =>
  deriveStore({ way: use(wayBack) }, ({ way }) => way !== null),
);

/**
 * Leaves the offer to the foot of the channel list while a community is open.
 */
const isWayBackOfferedElsewhere = kept('isVoiceWayBackOfferedElsewhere', ({ use, navigation }) =>
  deriveStore(
    { isOffered: use(isWayBackOffered), place: navigation },
    ({ isOffered, place }) => isOffered && place.view !== 'community',
  ),
);

/**
 * Imported when the bar is first needed, so its code and styles don't weigh on the start.
 */
const load = async () => (await import('./VoiceConnectionBar.tsx')).VoiceConnectionBar;
const loadWayBack = async () => (await import('./WayBackBar.tsx')).WayBackBar;

/**
 * Both bars take the same position in a place, 10 in the channel list and 20 in the sidebar, so
 * the way back stands where the room's own bar would.
 */
export const feature: Feature = {
  name: 'voiceBar',
  keeps: [lastRoom],
  adds: [
    add(channelListFoot, 10, { name: 'voiceWayBack', load: loadWayBack, when: isWayBackOffered }),
    add(sidebarFoot, 20, { name: 'voiceWayBack', load: loadWayBack, when: isWayBackOfferedElsewhere }),
    add(channelListFoot, 10, { name: 'voiceBar', load, when: isVoiceRoomEntered }),
    add(sidebarFoot, 20, { name: 'voiceBar', load, when: isVoiceRoomElsewhere }),
  ],
};
