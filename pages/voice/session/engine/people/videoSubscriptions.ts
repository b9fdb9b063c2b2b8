import type { RemoteTrackPublication, Room, VideoQuality } from 'livekit-client';
import { isDirectCallRoom, isLiveBroadcastRoomForSession } from '../../../credentials/roomNames.ts';
import type { VideoSubscriptionPlan } from '../../voiceOperations.ts';
import type { QualityWord } from '../../voiceSnapshot.ts';
import type { CameraPreset } from '../devices/cameraPresets.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { comesFrom } from '../trackSource.ts';

const low = 0;
const medium = 1;
const high = 2;
const emptyPlan: VideoSubscriptionPlan = { visibleParticipantIdentities: [], visibleTileCount: 0 };
const changes = ['trackPublished', 'participantConnected', 'connectionQualityChanged', 'reconnected'] as const;

export interface VideoSubscriptions extends RoomPart {
  /** What a screen shows of the others. It says so again whenever a room has connected. */
  setVideoSubscriptionPlan(plan: VideoSubscriptionPlan): boolean;
  setPreset(preset: CameraPreset): void;
}

/** Receives only the cameras that somebody looks at, and no larger than they are shown. */
export function createVideoSubscriptions(state: VoiceState): VideoSubscriptions {
  let plan = emptyPlan;
  let preset: CameraPreset = 'balanced';

  /** Who watches a broadcast sees the broadcaster and nobody else. */
  function watchedPerson(room: Room): string | undefined {
    const { liveSessionId, watchBroadcasterIdentity } = state.way?.request ?? {};
    return isLiveBroadcastRoomForSession(room.name, liveSessionId) ? watchBroadcasterIdentity : undefined;
  }

  function applyVideoSubscriptionPlan(room: Room) {
    const isWatching = state.intent === 'watch';
    const watched = isWatching ? watchedPerson(room) : undefined;
    const isDirect = isDirectCallRoom(room.name);
    const isVisible = (identity: string) =>
      isWatching ? identity === watched : isDirect || plan.visibleParticipantIdentities.includes(identity);
    for (const { identity, videoTrackPublications } of room.remoteParticipants.values()) {
      for (const publication of videoTrackPublications.values()) {
        if (!comesFrom(publication, 'camera')) continue;
        const isWanted = isVisible(identity);
        if (publication.isDesired !== isWanted) publication.setSubscribed(isWanted);
        if (isWanted && !isDirect) setQuality(publication, isWatching ? medium : choose(identity));
      }
    }
  }
  const choose = (identity: string) =>
    chooseReceivedQuality({ preset, ...plan }, identity, state.getSnapshot().connectionQuality);

  return {
    follow(room) {
      for (const change of changes) room.on(change, () => applyVideoSubscriptionPlan(room));
    },
    enter: applyVideoSubscriptionPlan,
    release() {
      if (!state.isEntering) plan = emptyPlan;
    },
    setVideoSubscriptionPlan(next) {
      plan = next;
      if (!state.room || !state.isLive()) return false;
      applyVideoSubscriptionPlan(state.room);
      return true;
    },
    setPreset(next) {
      preset = next;
      if (state.room && state.isLive()) applyVideoSubscriptionPlan(state.room);
    },
  };
}

function setQuality(publication: RemoteTrackPublication, quality: VideoQuality) {
  if (publication.videoQuality !== quality) publication.setVideoQuality(quality);
}

/** By how large somebody is shown, and what the connection carries. */
export function chooseReceivedQuality(
  plan: VideoSubscriptionPlan & { readonly preset: CameraPreset },
  identity: string,
  connection: QualityWord,
): VideoQuality {
  const { preset, visibleTileCount, tileSizeByIdentity, focusedParticipantIdentity: focused } = plan;
  const usual = identity === focused ? 'focus' : visibleTileCount <= 4 ? 'standard' : 'thumbnail';
  const size = tileSizeByIdentity?.[identity] ?? usual;
  const wanted = size === 'focus' ? high : size === 'standard' ? medium : low;
  if (connection === 'poor' || preset === 'data_saver') return low;
  const isTooMuch = connection === 'good' || (preset === 'balanced' && identity !== focused);
  return wanted === high && isTooMuch ? medium : wanted;
}
