import type { LocalVideoTrack, Room } from 'livekit-client';
import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
import type { ScreenCaptureOptions, ScreenTarget } from '../../capture/screenProfiles.ts';
import type { ScreenAdaptationState } from '../../statistics/screenAdaptation.ts';
import { findTrack } from './trackSource.ts';

/** A screen or window that the person shares, with its sound where there is any. */
export interface OwnScreen {
  /** Changes when a credential is renewed: the screen moves along. */
  room: Room;
  readonly video: MediaStreamTrack;
  audio: MediaStreamTrack | undefined;
  readonly sourceId: string;
  readonly source: SourceDimensions | undefined;
  readonly label: string;
  target: ScreenTarget;
  options: ScreenCaptureOptions;
  /** Null where the size of the source is unknown. */
  ladder: ScreenAdaptationState | null;
}

/** The one that is shared now. Who waited compares it with the one they began with. */
export interface OwnScreenHolder {
  current: OwnScreen | undefined;
}

export const shareIdOf = ({ video }: Pick<OwnScreen, 'video'>): string => `local:${video.id}`;

export const findSentScreen = ({ localParticipant }: Room): LocalVideoTrack | undefined =>
  findTrack(localParticipant, 'screen_share')?.track as LocalVideoTrack | undefined;
