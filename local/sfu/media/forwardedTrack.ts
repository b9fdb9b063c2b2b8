/*
 * Turns the packets of a published track into one continuous RTP stream for a single receiver.
 * They enter through `forward`, which settles which layer is passed on, shifts its sequence
 * numbers and times and hands the result to the transport. The shift is set anew whenever a layer
 * takes over, and sender reports are corrected by the same amount. Nothing goes out until `begin`
 * has told the section and payload type.
 */
import { randomInt } from 'node:crypto';
import type { ClientTransport } from '../transport/clientTransport.ts';
import { stepsAhead } from '../transport/rtpHeader.ts';
import { writeSenderReport } from './controlPackets.ts';
import type { Layer } from './layer.ts';
import type { PublishedTrack, Wanted } from './publishedTrack.ts';
import { createPictureNumbers } from './vp8.ts';

/** How many packets are kept for those who ask for them once more. */
const keptPackets = 512;
const betweenChoices = 200;

export type ForwardedTrack = ReturnType<typeof createForwardedTrack>;

/** A track on its way to one receiver: numbered as one stream, though its layers come and go. */
export function createForwardedTrack(track: PublishedTrack, transport: ClientTransport) {
  const source = randomInt(1, 0xffffffff);
  const wanted: Wanted = { isEnabled: true, quality: 2 };
  const pictures = createPictureNumbers();
  const sent: { sequence: number; packet: Buffer }[] = [];
  // RTP clock ticks in a millisecond: 90 for pictures, 48 for sound.
  const clockRate = track.isVideo ? 90 : 48;
  let place: { mid: string; payloadType: number } | undefined;
  let current: Layer | undefined;
  let hasStarted = false;
  let last = { sequence: randomInt(0x7fff), time: 0, at: 0 };
  let rollovers = 0;
  let shift = { sequence: 0, time: 0 };
  let choice: { layer: Layer | undefined; at: number } = { layer: undefined, at: 0 };
  let loss = 0;

  /** The best layer that arrives and isn't better than wanted. */
  function choose(): Layer | undefined {
    if (Date.now() - choice.at < betweenChoices) return choice.layer;
    const arriving = [...track.layers.values()].filter(layer => layer.arrivedWithin(1000));
    arriving.sort((one, other) => one.level - other.level);
    // With levels 0 and 2 arriving and quality 1 wanted, this takes 0. If only 2 arrives, it is
    // taken although it is better than wanted.
    choice = { layer: arriving.findLast(({ level }) => level <= wanted.quality) ?? arriving[0], at: Date.now() };
    return choice.layer;
  }

  /** Continues the numbers of the layer before, so that the receiver sees no gap. */
  function change(layer: Layer, sequence: number, time: number, payload: Buffer) {
    const pause = Math.max(1, Date.now() - last.at) * clockRate;
    current = layer;
    // If 100 was sent last and the new layer stands at 5000, the shift is -4899 and the packet
    // goes out as 101.
    shift = { sequence: last.sequence + 1 - sequence, time: hasStarted ? last.time + pause - time : 0 };
    if (track.isVideo) pictures.goOnWith(payload);
  }

  // Numbers stay as they are, but the next packet sent has to pass through `change` again, which
  // counts the silence into its time.
  const rest = () => {
    current = undefined;
  };

  return {
    track,
    source,
    rest,
    get place() {
      return place;
    },
    get loss() {
      return loss;
    },
    wanted,
    /** Where the receiver expects it. Nothing is sent before. */
    begin(mid: string, payloadType: number) {
      place = { mid, payloadType };
    },

    forward(layer: Layer, packet: Buffer, payload: Buffer, isKeyframe: boolean) {
      if (!place || !wanted.isEnabled) return rest();
      const time = packet.readUInt32BE(4);
      if (layer !== current) {
        const hasChoice = track.layers.size > 1 || hasStarted;
        if (hasChoice && choose() !== layer) return;
        // Until the chosen layer brings a keyframe, the current one, if any, keeps flowing, since
        // its packets skip this block.
        if (hasChoice && track.isVideo && !isKeyframe) return track.requestPicture(layer);
        change(layer, packet.readUInt16BE(2), time, payload);
      }
      const sequence = (packet.readUInt16BE(2) + shift.sequence) & 0xffff;
      const ownTime = (time + shift.time) >>> 0;
      const isNew = !hasStarted || stepsAhead(sequence, last.sequence) > 0;
      if (isNew && hasStarted && sequence < last.sequence) rollovers++;
      // A late packet from before a wrap belongs to the round before: with 3 sent last in round 1,
      // 65534 gets round 0.
      const round = !isNew && sequence > last.sequence ? rollovers - 1 : rollovers;
      if (round < 0) return;
      if (isNew) last = { sequence, time: ownTime, at: Date.now() };
      hasStarted = true;

      const header = Buffer.alloc(12);
      header[0] = 128;
      header[1] = (packet[1]! & 128) | place.payloadType;
      header.writeUInt16BE(sequence, 2);
      header.writeUInt32BE(ownTime, 4);
      header.writeUInt32BE(source, 8);
      // Empty packets use up a number too.
      const body = track.isVideo && payload.length > 0 ? pictures.renumber(payload) : payload;
      const outgoing = transport.sendMedia(header, body, round);
      if (outgoing && track.isVideo) sent[sequence % keptPackets] = { sequence, packet: outgoing };
    },

    sendAgain(sequence: number) {
      const kept = sent[sequence % keptPackets];
      // Numbers 1000 and 1512 share slot 488, so the packet asked for may have been overwritten by
      // a later one.
      if (kept?.sequence === sequence) transport.sendAgain(kept.packet);
    },
    requestPicture: () => track.requestPicture(current ?? choose()),
    passReport(layer: Layer, report: Buffer) {
      // The shift fits only the clock of the current layer.
      if (layer === current) transport.sendControl(writeSenderReport(report, source, shift.time));
    },
    noteLoss(share: number) {
      loss = share;
    },
  };
}
