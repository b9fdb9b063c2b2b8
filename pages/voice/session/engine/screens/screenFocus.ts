import type { RemoteTrackPublication, Room } from 'livekit-client';
import type { ScreenSharing } from '../../voiceOperations.ts';
import type { WaitingScreen } from '../../voiceSnapshot.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { comesFrom } from '../trackSource.ts';

export interface ScreenFocus extends RoomPart, Pick<ScreenSharing, 'setFocusedScreenShare' | 'receiveScreen'> {
  readonly focused: string | undefined;
}

const low = 0;
const high = 2;
const changes = ['trackPublished', 'trackUnpublished', 'participantConnected', 'participantDisconnected'] as const;

/** Receives one of several shared screens: the one that people look at, else the newest. */
export function createScreenFocus(state: VoiceState): ScreenFocus {
  let chosen: string | null = null;
  let focused: string | undefined;
  /** In the order in which they came. */
  let known: readonly string[] = [];
  const views = new Set<{ readonly size: 'small' | 'full' }>();

  function reconcile(room: Room) {
    const screens = new Map<string, RemoteTrackPublication>();
    const described: WaitingScreen[] = [];
    for (const { identity, name, videoTrackPublications } of room.remoteParticipants.values()) {
      for (const publication of videoTrackPublications.values()) {
        if (!comesFrom(publication, 'screen_share')) continue;
        const id = `remote:${identity}:${publication.trackSid}`;
        screens.set(id, publication);
        described.push({ id, participantIdentity: identity, participantName: name || identity });
      }
    }
    known = [...known.filter(id => screens.has(id)), ...[...screens.keys()].filter(id => !known.includes(id))];
    focused = chosen && screens.has(chosen) ? chosen : known.at(-1);
    for (const [id, publication] of screens) publication.setSubscribed(id === focused);
    tell(described.filter(({ id }) => id !== focused));
    const quality = views.size > 0 && [...views].every(({ size }) => size === 'small') ? low : high;
    if (focused) screens.get(focused)?.setVideoQuality(quality);
  }

  function tell(waitingScreens: readonly WaitingScreen[]) {
    const before = state.getSnapshot().waitingScreens;
    const isSame =
      waitingScreens.length === before.length && waitingScreens.every(({ id }, at) => id === before[at]!.id);
    if (!isSame) state.publish({ waitingScreens });
  }

  const apply = () => state.room && state.isLive() && reconcile(state.room);

  return {
    get focused() {
      return focused;
    },
    follow(room) {
      for (const change of changes) room.on(change, () => reconcile(room));
    },
    enter: reconcile,
    release() {
      chosen = null;
      focused = undefined;
      known = [];
      tell([]);
    },
    setFocusedScreenShare(shareId) {
      chosen = shareId;
      if (!state.room || !state.isLive()) return false;
      reconcile(state.room);
      return shareId === null || focused === shareId;
    },
    receiveScreen(size) {
      const view = { size };
      views.add(view);
      apply();
      return () => {
        views.delete(view);
        apply();
      };
    },
  };
}
