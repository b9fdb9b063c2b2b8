import { payloadOf } from '../transport/rtpHeader.ts';
import { askForPicture } from './controlPackets.ts';
import type { Layer } from './layer.ts';
import { startsKeyframe } from './vp8.ts';

const betweenPictureRequests = 200;

/** What a receiver wants of a track. 2 is the best of three qualities. */
export interface Wanted {
  isEnabled: boolean;
  quality: number;
}

/** Somebody who gets the track. */
export interface TrackReceiver {
  readonly wanted: Wanted;
  forward(layer: Layer, packet: Buffer, payload: Buffer, isKeyframe: boolean): void;
  passReport(layer: Layer, report: Buffer): void;
  /** Nothing comes for a while. What comes then is a new beginning, without a gap in the numbers. */
  rest(): void;
}

export type PublishedTrack = ReturnType<typeof createPublishedTrack>;

export interface TrackPlace {
  /** Of the section that carries it in the client's offer. */
  readonly mid: string;
  /** Names of its layers, the smallest first. Empty if there is one. */
  readonly layerNames: readonly string[];
}

/** Something that one client sends, on its way to everybody who receives it. */
export function createPublishedTrack(isVideo: boolean, place: TrackPlace, sendControl: (packet: Buffer) => void) {
  const layers = new Map<number, Layer>();
  const receivers = new Set<TrackReceiver>();
  let pictureRequestedAt = 0;
  let loudness = 0;
  let isMuted = false;
  return {
    ...place,
    isVideo,
    layers,
    receivers,
    /** Nobody receives it then, whatever arrives. */
    mute(isNowMuted: boolean) {
      isMuted = isNowMuted;
      if (isMuted) for (const receiver of receivers) receiver.rest();
    },
    receive(layer: Layer, packet: Buffer) {
      if (isMuted) return;
      const payload = payloadOf(packet);
      const isKeyframe = isVideo && startsKeyframe(payload);
      for (const receiver of receivers) receiver.forward(layer, packet, payload, isKeyframe);
    },
    requestPicture(layer?: Layer) {
      if (!isVideo || Date.now() - pictureRequestedAt < betweenPictureRequests) return;
      pictureRequestedAt = Date.now();
      for (const { source } of layer ? [layer] : layers.values()) sendControl(askForPicture(source));
    },
    noteLoudness(level: number) {
      if (!isMuted) loudness = Math.max(loudness, level);
    },
    /** The loudest since the last time, from 0 to 127. */
    takeLoudness(): number {
      const peak = loudness;
      loudness = 0;
      return peak;
    },
  };
}
