import type { Track, TrackPublication } from 'livekit-client';

type Source = `${Track.Source}`;

/** Compares with the client's own words, without loading the client for them. */
export const comesFrom = ({ source }: Pick<TrackPublication, 'source'>, wanted: Source): boolean =>
  `${source}` === wanted;

interface Sender<Publication> {
  getTrackPublication(source: Track.Source): Publication;
}

export const findTrack = <Publication>(sender: Sender<Publication>, source: Source): Publication =>
  sender.getTrackPublication(source as Track.Source);
