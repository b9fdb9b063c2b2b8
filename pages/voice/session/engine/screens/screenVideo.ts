import type { MediaDiagnosticsStore } from '../../../statistics/mediaDiagnostics.ts';
import { voiceText } from '../../voiceText.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { comesFrom } from '../trackSource.ts';
import { measureRendering } from './measureRendering.ts';

export interface ScreenVideo extends RoomPart {
  /** Shows a shared screen and measures how it is drawn. The answer ends both. */
  attach(shareId: string, element: HTMLVideoElement): () => void;
}

export function createScreenVideo(state: VoiceState, diagnostics: MediaDiagnosticsStore): ScreenVideo {
  const find = (shareId: string) => state.getSnapshot().screenShares.find(({ id }) => id === shareId);
  return {
    follow(room) {
      room.on('trackSubscriptionFailed', (trackSid, { trackPublications }) => {
        const publication = trackPublications.get(trackSid);
        if (publication && comesFrom(publication, 'screen_share'))
          state.publish({ errorCode: 'VOICE_SCREEN_SHARE_FAILED', error: voiceText('hdMedia.error.notReceived') });
      });
    },
    attach(shareId, element) {
      const share = find(shareId);
      if (!share) return () => {};
      element.srcObject = share.stream;
      element.playsInline = true;
      // Who closes a picture while it begins hears of it here.
      element.play().catch(() => {});
      const stop = measureRendering(element, render => {
        if (find(shareId)) diagnostics.setShare(shareId, { render });
      });
      return () => {
        stop();
        if (element.srcObject === share.stream) element.srcObject = null;
      };
    },
  };
}
