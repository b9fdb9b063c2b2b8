import type { ClientTransport } from '../transport/clientTransport.ts';
import { readExtension } from '../transport/rtpHeader.ts';
import { askAgainFor, readControl, writeReceiverReport } from './controlPackets.ts';
import type { ForwardedTrack } from './forwardedTrack.ts';
import { createLayer, type Layer } from './layer.ts';
import type { PublishedTrack } from './publishedTrack.ts';

/** What a packet's header may tell besides the usual. */
export const headerExtensions = {
  section: 'urn:ietf:params:rtp-hdrext:sdes:mid',
  layer: 'urn:ietf:params:rtp-hdrext:sdes:rtp-stream-id',
  loudness: 'urn:ietf:params:rtp-hdrext:ssrc-audio-level',
};

/** Enough for a camera and a large screen. With more, Chromium sends in bursts and loses a part of them by itself. */
const allowedBitrate = 10_000_000;
const mostReports = 31;

export type ClientMedia = ReturnType<typeof createClientMedia>;

/** All that one client sends and receives. */
export function createClientMedia(getTransport: () => ClientTransport) {
  const published = new Set<PublishedTrack>();
  const forwarded = new Set<ForwardedTrack>();
  const layers = new Map<number, { layer: Layer; track: PublishedTrack }>();
  /** The number of each header extension, as the client has chosen it. */
  const extensions = new Map<string, number>();
  const find = (source: number) => [...forwarded].find(track => track.source === source);

  function meet(source: number, packet: Buffer) {
    const mid = readExtension(packet, extensions.get(headerExtensions.section))?.toString();
    const name = readExtension(packet, extensions.get(headerExtensions.layer))?.toString();
    const track = [...published].find(track => track.mid === mid);
    if (!track) return;
    const layer = createLayer(source, name ? track.layerNames.indexOf(name) : 0, packet.readUInt16BE(2));
    for (const [old, { level }] of track.layers) if (level === layer.level) drop(track, old);
    track.layers.set(source, layer);
    layers.set(source, { layer, track });
    return { layer, track };
  }
  function drop(track: PublishedTrack, source: number) {
    track.layers.delete(source);
    layers.delete(source);
  }

  return {
    published,
    forwarded,
    extensions,

    receive(packet: Buffer) {
      const source = packet.readUInt32BE(8);
      const known = layers.get(source) ?? meet(source, packet);
      if (!known) return;
      const { layer, track } = known;
      layer.count(packet.readUInt16BE(2));
      const level = track.isVideo ? undefined : readExtension(packet, extensions.get(headerExtensions.loudness));
      if (level) track.noteLoudness(127 - (level[0]! & 127));
      track.receive(layer, packet);
    },

    receiveControl: (packet: Buffer) =>
      readControl(packet, {
        onSenderReport(source, report) {
          const known = layers.get(source);
          known?.layer.noteSenderReport(report);
          for (const receiver of known?.track.receivers ?? []) receiver.passReport(known!.layer, report);
        },
        onLoss: (source, share) => find(source)?.noteLoss(share),
        onMissing(source, sequences) {
          const track = find(source);
          for (const sequence of sequences) track?.sendAgain(sequence);
        },
        onPictureNeeded: source => find(source)?.requestPicture(),
      }),

    /** Asks again for pictures that didn't arrive. Lost sound would come too late. */
    recover() {
      for (const [source, { layer, track }] of layers) {
        const missing = track.isVideo ? layer.takeMissing() : [];
        if (missing.length) getTransport().sendControl(askAgainFor(source, missing));
      }
    },

    /** Tells the client how its media arrives. Answers the largest share that was lost, either way. */
    report(): number {
      const arriving = [...layers.values()].filter(({ layer }) => layer.arrivedWithin(5000));
      // Chromium believes the allowed bitrate at once only for two seconds after the first report on a track. Without
      // reports before the first picture, also a camera that comes later begins at its full quality.
      const hasPictures = arriving.some(({ track }) => track.isVideo);
      const reports = hasPictures ? arriving.slice(0, mostReports).map(({ layer }) => layer.report()) : [];
      if (arriving.length) {
        const blocks = reports.map(({ block }) => block);
        const sources = arriving.map(({ layer }) => layer.source);
        getTransport().sendControl(writeReceiverReport(blocks, sources, allowedBitrate));
      }
      return Math.max(0, ...reports.map(({ loss }) => loss), ...[...forwarded].map(({ loss }) => loss));
    },

    unpublish(track: PublishedTrack) {
      published.delete(track);
      for (const source of track.layers.keys()) layers.delete(source);
    },
  };
}
