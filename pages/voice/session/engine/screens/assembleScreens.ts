import { bridge } from '#core/bridge/bridge.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import {
  audioQualityProfileStore,
  createAudioPublishOptions,
  reserveForMicrophone,
} from '../../../audio/audioQualityProfile.ts';
import { mediaQualityPreferences as preferences } from '../../../capture/mediaQualityPreferences.ts';
import { openScreen as capture } from '../../../capture/openScreen.ts';
import { mediaDiagnosticsStore as diagnostics } from '../../../statistics/mediaDiagnostics.ts';
import type { ScreenSharing } from '../../voiceOperations.ts';
import type { Entrance } from '../connection/entrance.ts';
import type { VideoViews } from '../people/videoViews.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { createOwnScreenHolder } from './ownScreen.ts';
import type { ScreenFocus } from './screenFocus.ts';
import { createScreenQuality } from './screenQuality.ts';
import { createScreenQualityNews } from './screenQualityNews.ts';
import { createScreenSharing, type OwnScreenSharing } from './screenSharing.ts';
import { createScreenVideo } from './screenVideo.ts';
import { createStatisticsLoop } from './statisticsLoop.ts';

interface Screens {
  readonly parts: readonly RoomPart[];
  readonly operations: Omit<ScreenSharing, 'setFocusedScreenShare' | 'receiveScreen' | 'keepPictures'>;
  readonly carry: OwnScreenSharing['detachScreenShareForRefresh'];
}

interface Needs {
  readonly state: VoiceState;
  readonly views: VideoViews;
  readonly focus: ScreenFocus;
  readonly rejoin: Entrance['rejoin'];
}

/** Puts together what concerns shared screens. */
export function assembleScreens({ state, views, focus, rejoin }: Needs): Screens {
  const enqueue = createTaskQueues();
  const inTurn = <T>(change: () => Promise<T>) => enqueue('screen', change);
  const getMicrophoneReserve = () =>
    reserveForMicrophone(createAudioPublishOptions(audioQualityProfileStore.getSnapshot()));
  const protect = (isShared: boolean) =>
    void bridge()
      ?.screenCapture?.setContentProtection(isShared)
      .catch(() => {});

  const own = createOwnScreenHolder({ state, views, diagnostics, capture, inTurn, protect });
  const video = createScreenVideo(state, diagnostics);
  const common = { state, own, diagnostics, preferences, inTurn };
  const sharing = createScreenSharing({ ...common, rejoin });
  const replace = sharing.replaceScreenShareSource;
  const quality = createScreenQuality({ ...common, replace, getMicrophoneReserve });
  const news = createScreenQualityNews(own, diagnostics);
  const statistics = createStatisticsLoop({
    state,
    own,
    focus,
    diagnostics,
    getMicrophoneReserve,
    onScreenMeasured(screen, microphone) {
      news.publishScreenQualityMessage();
      return quality.adapt(screen, microphone);
    },
  });

  return {
    parts: [video, sharing, news, statistics],
    carry: sharing.detachScreenShareForRefresh,
    operations: {
      startScreenShare: sharing.startScreenShare,
      stopScreenShare: sharing.stopScreenShare,
      replaceScreenShareSource: sharing.replaceScreenShareSource,
      setScreenShareAudioEnabled: sharing.setScreenShareAudioEnabled,
      setScreenShareQuality: quality.setScreenShareQuality,
      applyScreenShareResourceEconomy: quality.applyScreenShareResourceEconomy,
      attachScreenShareVideo: video.attach,
      async collectLocalPublishStats() {
        const { shares } = diagnostics.getSnapshot();
        const sample = Object.values(shares).find(({ outbound }) => outbound)?.outbound;
        return {
          rttMs: sample?.rttMs ?? null,
          packetLossPct: sample?.packetLossPct ?? null,
          bitrateKbps: sample?.bitrateKbps ?? null,
          fps: sample?.fps ?? null,
          width: sample?.width ?? null,
          height: sample?.height ?? null,
          droppedFramesPct: sample?.droppedFramesPct ?? null,
        };
      },
    },
  };
}
