const streams = new WeakMap<MediaStreamTrack, MediaStream>();

/** The same stream for the same track every time, so that whoever shows it doesn't begin anew. */
export function streamOf(track: MediaStreamTrack): MediaStream {
  const stream = streams.get(track) ?? new MediaStream([track]);
  streams.set(track, stream);
  return stream;
}
