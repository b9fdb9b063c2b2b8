import { type AddTrackRequest, TrackInfo, TrackType } from '@livekit/protocol';
import { createId } from './createId.ts';

/** What everybody is told of a track that somebody is about to send. */
export function describeTrack(request: AddTrackRequest): TrackInfo {
  const { type, name, muted, source, width, height, disableDtx, stereo, encryption, stream, audioFeatures, layers } =
    request;
  const mimeType = type === TrackType.VIDEO ? 'video/VP8' : 'audio/opus';
  return new TrackInfo({
    type,
    name,
    muted,
    source,
    width,
    height,
    disableDtx,
    stereo,
    encryption,
    stream,
    audioFeatures,
    layers,
    sid: createId('TR'),
    disableRed: true,
    mimeType,
    simulcast: layers.length > 1,
    codecs: [{ mimeType, cid: request.cid, layers }],
  });
}
