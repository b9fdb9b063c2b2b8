import type { Room } from 'livekit-client';
import type { MediaDiagnosticsStore } from '../../../statistics/mediaDiagnostics.ts';
import {
  decodeScreenQualityMessage,
  encodeScreenQualityMessage,
  type ScreenQualityMessage,
  screenQualityTopic,
} from '../../screenQualityMessage.ts';
import type { RoomPart } from '../roomPart.ts';
import { comesFrom } from '../trackSource.ts';
import { findSentScreen, type OwnScreenHolder } from './ownScreen.ts';

export interface ScreenQualityNews extends RoomPart {
  /** Tells the others what they see, if it has changed. */
  publishScreenQualityMessage(): void;
}

/** Somebody could publish screens without end. */
const mostShares = 32;

/** So that the others can tell a small screen from a poor connection. */
export function createScreenQualityNews(
  own: Pick<OwnScreenHolder, 'current'>,
  diagnostics: MediaDiagnosticsStore,
): ScreenQualityNews {
  let told = '';

  function describe(): ScreenQualityMessage | undefined {
    const screen = own.current;
    const trackSid = screen && findSentScreen(screen.room)?.sid;
    if (!trackSid) return undefined;
    const { width, height, frameRate } = screen.video.getSettings();
    const { content, frameRate: wantedRate } = screen.options;
    return {
      v: 1,
      trackSid,
      preset: screen.target,
      frameRate: wantedRate,
      content,
      captureFrameRate: frameRate ?? null,
      width: width ?? null,
      height: height ?? null,
      sourceWidth: screen.source?.width ?? null,
      sourceHeight: screen.source?.height ?? null,
      systemAudio: diagnostics.getSnapshot().systemAudio,
    };
  }

  function publishScreenQualityMessage(): void {
    if (own.current?.room.localParticipant.permissions?.canPublishData === false) return;
    const message = describe();
    const text = JSON.stringify(message) ?? '';
    if (text === told) return;
    told = text;
    if (!message) return;
    const { localParticipant } = own.current!.room;
    // Whoever misses it hears of the next change.
    localParticipant
      .publishData(encodeScreenQualityMessage(message), { topic: screenQualityTopic, reliable: true })
      .catch(() => {});
  }

  function follow(room: Room): void {
    // Whoever has only just connected can't hear it yet.
    room.on('participantActive', () => {
      told = '';
      publishScreenQualityMessage();
    });
    room.on('dataReceived', (payload, participant, _kind, topic) => {
      const message = topic === screenQualityTopic ? decodeScreenQualityMessage(payload) : undefined;
      const publication = message && participant?.trackPublications.get(message.trackSid);
      if (!participant || !publication || !comesFrom(publication, 'screen_share')) return;
      const id = `remote:${participant.identity}:${message.trackSid}`;
      const { shares } = diagnostics.getSnapshot();
      if (id in shares || Object.keys(shares).length < mostShares) diagnostics.setShare(id, { publisher: message });
    });
  }
  return { follow, publishScreenQualityMessage };
}
