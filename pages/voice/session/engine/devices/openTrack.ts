import type { CreateLocalTracksOptions, LocalParticipant, LocalTrack } from 'livekit-client';
import type { Ticket } from '../state.ts';

/** Captures something that people may not want any more by the time their device answers. It is closed at once then. */
export async function openTrack(
  participant: LocalParticipant,
  options: CreateLocalTracksOptions,
  isWanted: Ticket,
): Promise<LocalTrack> {
  const [track] = await participant.createTracks(options);
  if (track && isWanted()) return track;
  track?.stop();
  throw new DOMException('Nobody wants this any more.', 'AbortError');
}
