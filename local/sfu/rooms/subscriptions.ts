import type { SessionDescription, UpdateSubscription, UpdateTrackSettings } from '@livekit/protocol';
import { createForwardedTrack, type ForwardedTrack } from '../media/forwardedTrack.ts';
import { type Offer, readOffer, type Section } from '../negotiation/readOffer.ts';
import { type Sending, writeAnswer } from '../negotiation/writeAnswer.ts';
import type { Participant } from './participant.ts';
import type { Track } from './publications.ts';

/** What a participant receives of the others, and where in its connection. */
export class Subscriptions {
  readonly #owner: Participant;
  readonly #receiving = new Map<string, { track: Track; forwarded: ForwardedTrack }>();
  /** What the person has chosen for single tracks. */
  readonly #choices = new Map<string, boolean>();
  readonly #settings = new Map<string, ForwardedTrack['wanted']>();
  #sections: readonly Section[] = [];
  /** Sections that carry nothing. One that carried something has to be idle for a round, or the client won't notice. */
  #idle = new Set<string>();
  #isNegotiating = false;

  constructor(owner: Participant) {
    this.#owner = owner;
  }

  choose({ trackSids, participantTracks, subscribe }: UpdateSubscription): void {
    for (const sid of [...trackSids, ...participantTracks.flatMap(tracks => tracks.trackSids)]) {
      this.#choices.set(sid, subscribe);
    }
    this.#owner.room.reconcile();
  }

  set({ trackSids, disabled, quality, width, height }: UpdateTrackSettings): void {
    for (const sid of trackSids) {
      const track = this.#owner.room.findTrack(sid);
      const wanted = { isEnabled: !disabled, quality: width ? smallestLayer(track, width, height) : quality };
      this.#settings.set(sid, wanted);
      Object.assign(this.#receiving.get(sid)?.forwarded.wanted ?? {}, wanted);
      track?.owner.publications.tellDemand();
    }
  }

  /** Brings what is received in line with what there is. */
  reconcile(): void {
    const { media, transport, room, isActive, receivesAtOnce } = this.#owner;
    if (!isActive) return;
    const wanted = new Map<string, Track>();
    for (const track of room.tracks()) {
      const { sid } = track.info;
      if (track.owner !== this.#owner && track.media && (this.#choices.get(sid) ?? receivesAtOnce))
        wanted.set(sid, track);
    }
    let hasChanged = false;
    for (const [sid, { forwarded }] of this.#receiving) {
      if (wanted.get(sid)?.media === forwarded.track) continue;
      this.#drop(sid, forwarded);
      hasChanged = true;
    }
    for (const [sid, track] of wanted) {
      if (this.#receiving.has(sid)) continue;
      const forwarded = createForwardedTrack(track.media!, transport);
      Object.assign(forwarded.wanted, this.#settings.get(sid));
      this.#receiving.set(sid, { track, forwarded });
      media.forwarded.add(forwarded);
      track.media!.receivers.add(forwarded);
      track.owner.link.send({ case: 'trackSubscribed', value: { trackSid: sid } });
      hasChanged = true;
    }
    if (hasChanged) this.#askForOffer();
  }

  end(): void {
    for (const [sid, { forwarded }] of this.#receiving) this.#drop(sid, forwarded);
  }

  #drop(sid: string, forwarded: ForwardedTrack): void {
    forwarded.track.receivers.delete(forwarded);
    this.#owner.media.forwarded.delete(forwarded);
    this.#receiving.delete(sid);
  }

  /** Only the client makes offers. This makes it send one, with so many more sections for what it is to receive. */
  #askForOffer(): void {
    if (this.#isNegotiating) return;
    this.#isNegotiating = true;
    const count = (isVideo: boolean) => {
      const waiting = this.#waiting(isVideo).length;
      const kind = isVideo ? 'video' : 'audio';
      const free = this.#sections.filter(section => section.kind === kind && this.#idle.has(section.mid)).length;
      return Math.max(0, waiting - free);
    };
    const value = { numAudios: count(false), numVideos: count(true) };
    this.#owner.link.send({ case: 'mediaSectionsRequirement', value });
  }

  #waiting = (isVideo: boolean) =>
    [...this.#receiving.values()].filter(({ forwarded }) => !forwarded.place && forwarded.track.isVideo === isVideo);

  answer({ sdp, id }: SessionDescription): void {
    const offer = readOffer(sdp);
    const { port, media } = this.#owner;
    const address = this.#owner.admit(offer);
    for (const { extensions } of offer.sections) {
      for (const [name, number] of extensions) media.extensions.set(name, number);
    }
    const midToTrackId: Record<string, string> = {};
    const send = this.#assign(offer, midToTrackId);
    const { fingerprint, candidate } = port;
    const answer = writeAnswer(offer, { ...address, fingerprint, candidate }, send);
    this.#owner.link.send({ case: 'answer', value: { type: 'answer', sdp: answer, id, midToTrackId } });
    this.#isNegotiating = false;
    this.#owner.publications.follow(offer.sections);
    if (this.#waiting(true).length + this.#waiting(false).length) this.#askForOffer();
  }

  /** Finds for each section in which the client receives what goes there. */
  #assign(offer: Offer, midToTrackId: Record<string, string>): (section: Section) => Sending | undefined {
    const known = new Set(this.#sections.map(({ mid }) => mid));
    const wasIdle = this.#idle;
    this.#sections = offer.sections;
    this.#idle = new Set();
    return ({ mid, kind, codec }) => {
      const isFree = wasIdle.has(mid) || !known.has(mid);
      const entry =
        [...this.#receiving.values()].find(({ forwarded }) => forwarded.place?.mid === mid) ??
        (isFree ? this.#waiting(kind === 'video')[0] : undefined);
      if (!entry) {
        this.#idle.add(mid);
        return;
      }
      const { track, forwarded } = entry;
      const { sid } = track.info;
      forwarded.begin(mid, codec.payloadType);
      midToTrackId[mid] = sid;
      return { stream: `${track.owner.info.sid}|${sid}`, track: sid, source: forwarded.source };
    };
  }
}

/** The smallest of a picture's sizes that fills the place where it is shown. */
function smallestLayer(track: Track | undefined, width: number, height: number): number {
  const fitting = track?.info.layers.findIndex(layer => layer.width >= width || layer.height >= height) ?? -1;
  return fitting < 0 ? 2 : fitting;
}
