import type { TrackPublishOptions, VideoPreset } from 'livekit-client';
import type { ScreenCaptureOptions, ScreenProfile } from './screenProfiles.ts';

type Content = ScreenCaptureOptions['content'];

/** When there is too little of everything, text stays sharp and a film keeps moving. */
const degradationPreference = { text: 'maintain-resolution', motion: 'maintain-framerate' } as const;
export const contentHint = { text: 'detail', motion: 'motion' } as const;

/** Makes a running capture deliver what another profile says. Fails where the device refuses. */
export async function shapeCapture(video: MediaStreamTrack, profile: ScreenProfile, content: Content): Promise<void> {
  const { width, height, frameRate } = profile;
  await video.applyConstraints({ width: { max: width }, height: { max: height }, frameRate: { max: frameRate } });
  video.contentHint = contentHint[content];
}

/** A second picture of half the size goes along for those who have little room or a poor connection. */
export function createScreenPublishOptions(profile: ScreenProfile, content: Content): TrackPublishOptions {
  const { width, height, frameRate, estimatedUplinkBitrate } = profile;
  const half = { width: width / 2, height: height / 2 };
  return {
    name: 'screen-share',
    videoCodec: 'vp8',
    backupCodec: false,
    simulcast: true,
    screenShareEncoding: { maxBitrate: estimatedUplinkBitrate, maxFramerate: frameRate },
    screenShareSimulcastLayers: [
      {
        ...half,
        encoding: { maxBitrate: estimatedUplinkBitrate / 4, maxFramerate: frameRate },
        resolution: { ...half, frameRate },
      } as VideoPreset,
    ],
    degradationPreference: degradationPreference[content],
  };
}

/** Changes how a screen is sent while it is sent. Published anew it would stand still for a second or two. */
export async function tuneEncoder(sender: RTCRtpSender, profile: ScreenProfile, content: Content): Promise<void> {
  const parameters = sender.getParameters() as RTCRtpSendParameters & { degradationPreference?: string };
  for (const encoding of parameters.encodings) {
    encoding.maxBitrate = Math.round(profile.estimatedUplinkBitrate / (encoding.scaleResolutionDownBy ?? 1) ** 2);
    encoding.maxFramerate = profile.frameRate;
  }
  parameters.degradationPreference = degradationPreference[content];
  await sender.setParameters(parameters);
}
