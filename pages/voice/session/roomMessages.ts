import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { LiveDubRoute } from '../dubbing/liveDub.ts';

export interface DataPacket {
  readonly topic: string;
  readonly payload: Uint8Array;
  readonly senderIdentity: string;
  readonly receivedAt: string;
}

export interface LiveCaptionEvent {
  readonly roomName: string;
  readonly senderIdentity: string;
  readonly payload: unknown;
}

export interface TranscriptionSegment {
  readonly id: string;
  readonly speakerIdentity: string;
  readonly speakerName: string;
  readonly text: string;
  readonly isFinal: boolean;
  readonly receivedAt: string;
}

/** What else passes through a room. Subscriptions outlive it, and go on in the next. */
export interface RoomMessages {
  /** Small messages to everybody in the room, such as a raised hand. Those that must arrive are `reliable`. */
  publishDataPacket(topic: string, payload: Uint8Array, reliable?: boolean): Promise<ServiceResult>;
  subscribeDataPackets(listener: (packet: DataPacket) => void): () => void;
  /** Tells when somebody has come who can be sent messages from now on. */
  subscribeArrivals(listener: (identity: string) => void): () => void;
  subscribeTranscriptions(listener: (segment: TranscriptionSegment) => void): () => void;
  subscribeLiveCaptions(listener: (caption: LiveCaptionEvent) => void): () => void;
  /** Lets somebody be heard in another language. Null lets them speak for themselves again. */
  setLiveDubRoute(route: LiveDubRoute | null): void;
}
