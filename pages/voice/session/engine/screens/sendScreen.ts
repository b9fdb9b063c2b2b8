import type { LocalTrack, Room, Track } from 'livekit-client';
import { loggingService } from '#core/logging/loggingService.ts';
import { createSystemAudioOptions } from '../../../audio/audioQualityProfile.ts';
import { contentHint, createScreenPublishOptions } from '../../../capture/screenEncoding.ts';
import { createScreenProfile } from '../../../capture/screenProfiles.ts';
import { findTrack } from '../trackSource.ts';
import type { OwnScreen } from './ownScreen.ts';

/** Its capture was opened for what it is to show, so it is sent as it comes. */
export async function sendScreen(screen: OwnScreen): Promise<void> {
  const { room, video, target, options, source } = screen;
  const profile = createScreenProfile(target, options, source);
  video.contentHint = contentHint[options.content];
  const published = createScreenPublishOptions(profile, options.content);
  await room.localParticipant.publishTrack(video, { ...published, source: 'screen_share' as Track.Source });
  await publishScreenShareAudio(screen);
}

/** Without its sound a screen is still worth seeing. */
export async function publishScreenShareAudio(screen: OwnScreen): Promise<void> {
  const { room, audio } = screen;
  if (!audio) return;
  audio.contentHint = 'music';
  try {
    await room.localParticipant.publishTrack(audio, {
      ...createSystemAudioOptions(audio.getSettings().channelCount),
      name: 'screen-share-audio',
      source: 'screen_share_audio' as Track.Source,
    });
  } catch (error) {
    const reason = error instanceof Error ? error.name : 'unknown';
    loggingService.logWarn('LiveKit screen-share audio publish failed; video share continues', { reason }, 'voice');
    audio.stop();
    screen.audio = undefined;
  }
}

/** Takes from the room whatever is sent there of a screen. */
export async function withdrawScreen({ localParticipant }: Room, stops = true): Promise<void> {
  for (const source of ['screen_share', 'screen_share_audio'] as const) {
    const track = findTrack(localParticipant, source)?.track;
    if (track) await localParticipant.unpublishTrack(track as LocalTrack, stops);
  }
}
