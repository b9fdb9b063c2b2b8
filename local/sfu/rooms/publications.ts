import {
  type AddTrackRequest,
  type ParticipantInfo,
  type ParticipantPermission,
  RequestResponse_Reason,
  type TrackInfo,
  type TrackSource,
} from '@livekit/protocol';
import { createPublishedTrack, type PublishedTrack } from '../media/publishedTrack.ts';
import type { Section } from '../negotiation/readOffer.ts';
import { describeTrack } from './describeTrack.ts';
import type { Participant } from './participant.ts';
import type { SignalLink } from './signalLink.ts';

/** A client ignores what it hears about a track before it has finished publishing it. */
const settlingTime = 1500;

/** Who sends a track: a window, or a figure. */
export interface TrackOwner {
  readonly info: ParticipantInfo;
  readonly link: Pick<SignalLink, 'send'>;
  readonly publications: Pick<Publications, 'tellDemand'>;
}

export interface Track {
  readonly info: TrackInfo;
  /** The client's own name for it. */
  readonly clientId: string;
  readonly owner: TrackOwner;
  /** From when it arrives. */
  media?: PublishedTrack;
  publishedAt: number;
  /** The best quality that somebody watches, or -1. Undefined until the client knows: it may still go by an earlier track. */
  watchedQuality?: number;
}

/** What a participant sends, or has announced. */
export class Publications {
  readonly tracks = new Map<string, Track>();
  readonly #owner: Participant;
  #sections: readonly Section[] = [];

  constructor(owner: Participant) {
    this.#owner = owner;
  }

  announce(request: AddTrackRequest): void {
    if (!mayPublish(this.#owner.permission, request.source)) {
      const reason = RequestResponse_Reason.NOT_ALLOWED;
      const value = {
        reason,
        message: 'not allowed to publish',
        request: { case: 'addTrack', value: request },
      } as const;
      this.#owner.link.send({ case: 'requestResponse', value });
      return;
    }
    const known = [...this.tracks.values()].find(({ clientId }) => clientId === request.cid);
    const info = known?.info ?? describeTrack(request);
    if (!known) {
      const track = { info, clientId: request.cid, owner: this.#owner, publishedAt: 0 };
      this.tracks.set(info.sid, track);
    }
    this.#owner.link.send({ case: 'trackPublished', value: { cid: request.cid, track: info } });
    this.#join();
  }

  follow(sections: readonly Section[]): void {
    this.#sections = sections;
    this.#join();
  }

  /** Joins what was announced with what the latest offer sends. Either may come first. */
  #join(): void {
    const { media, transport } = this.#owner;
    let hasChanged = false;
    for (const track of this.tracks.values()) {
      const section = this.#sections.find(
        ({ isSending, isRejected, trackId }) => isSending && !isRejected && trackId === track.clientId,
      );
      if (section && !track.media) {
        track.media = createPublishedTrack(section.kind === 'video', section, transport.sendControl);
        track.media.mute(track.info.muted);
        track.publishedAt = Date.now();
        track.info.mid = section.mid;
        media.published.add(track.media);
        hasChanged = true;
      } else if (!section && track.media) {
        this.#end(track);
        hasChanged = true;
      }
    }
    if (!hasChanged) return;
    this.#owner.tellEverybody();
    this.#owner.room.reconcile();
  }

  /** A muted track is sent to nobody, whatever the client sends. */
  mute(sid: string, isMuted: boolean): void {
    const track = this.tracks.get(sid);
    if (!track || track.info.muted === isMuted) return;
    track.info.muted = isMuted;
    track.media?.mute(isMuted);
    this.#owner.tellEverybody();
  }

  /** Ends what isn't allowed any more. */
  obey(permission: ParticipantPermission): void {
    for (const track of [...this.tracks.values()]) {
      if (mayPublish(permission, track.info.source)) continue;
      this.#end(track);
      this.#owner.link.send({ case: 'trackUnpublished', value: { trackSid: track.info.sid } });
    }
  }

  /** Tells the client which sizes of its pictures somebody watches: it needn't send the others. */
  tellDemand(): void {
    for (const track of this.tracks.values()) {
      if (!track.media?.isVideo || Date.now() - track.publishedAt < settlingTime) continue;
      const wanted = [...track.media.receivers].map(({ wanted }) => (wanted.isEnabled ? wanted.quality : -1));
      const best = Math.max(-1, ...wanted);
      if (best === track.watchedQuality) continue;
      track.watchedQuality = best;
      const subscribedQualities = [0, 1, 2].map(quality => ({ quality, enabled: quality <= best }));
      const value = {
        trackSid: track.info.sid,
        subscribedQualities,
        subscribedCodecs: [{ codec: 'vp8', qualities: subscribedQualities }],
      };
      this.#owner.link.send({ case: 'subscribedQualityUpdate', value });
    }
  }

  #end(track: Track): void {
    if (track.media) this.#owner.media.unpublish(track.media);
    this.tracks.delete(track.info.sid);
  }
}

const mayPublish = ({ canPublish, canPublishSources }: ParticipantPermission, source: TrackSource) =>
  canPublish && canPublishSources.includes(source);
