import { readFileSync } from 'node:fs';
import {
  ParticipantInfo,
  ParticipantInfo_State,
  ParticipantPermission,
  TrackInfo,
  TrackSource,
  TrackType,
} from '@livekit/protocol';
import { playFilm } from '../media/playFilm.ts';
import type { PublishedTrack } from '../media/publishedTrack.ts';
import { readFilm } from '../media/readFilm.ts';
import { createId } from './createId.ts';
import type { Track, TrackOwner } from './publications.ts';

interface Figure {
  readonly identity: string;
  readonly name: string;
  /** What they show on their screen: the path of a WebM film with VP8 and Opus. */
  readonly film?: string;
}

/** Who sits in which room without a window of their own. Nothing can be done with them. */
export type Figures = Readonly<Record<string, readonly Figure[]>>;

/** Somebody of them, for as long as others are in the room. */
export class SeatedFigure implements TrackOwner {
  readonly info: ParticipantInfo;
  readonly tracks = new Map<string, Track>();
  readonly link = { send() {} };
  readonly publications = { tellDemand() {} };
  readonly #stop: () => void = () => {};

  constructor({ identity, name, film }: Figure) {
    const permission = new ParticipantPermission({ canSubscribe: true, canPublish: true, canPublishData: true });
    this.info = new ParticipantInfo({
      identity,
      name,
      permission,
      sid: createId('PA'),
      state: ParticipantInfo_State.ACTIVE,
    });
    if (!film) return;
    const { picture, sound, stop } = playFilm(readFilm(readFileSync(film)));
    this.#stop = stop;
    this.#show(picture, TrackType.VIDEO, TrackSource.SCREEN_SHARE);
    this.#show(sound, TrackType.AUDIO, TrackSource.SCREEN_SHARE_AUDIO);
    this.info.tracks = [...this.tracks.values()].map(track => track.info);
    this.info.isPublisher = true;
  }

  #show(media: PublishedTrack, type: TrackType, source: TrackSource): void {
    const mimeType = media.isVideo ? 'video/VP8' : 'audio/opus';
    const info = new TrackInfo({
      sid: createId('TR'),
      type,
      source,
      mimeType,
      disableRed: true,
      codecs: [{ mimeType }],
    });
    this.tracks.set(info.sid, { info, media, clientId: '', owner: this, publishedAt: 0 });
  }

  leave(): void {
    this.#stop();
  }
}
