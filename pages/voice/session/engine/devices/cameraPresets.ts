import type { VideoQuality } from 'livekit-client';
import type { QualityWord } from '../../voiceSnapshot.ts';

export type CameraPreset = 'data_saver' | 'balanced' | 'high_quality';

interface CameraSize {
  readonly width: number;
  readonly height: number;
  readonly aspectRatio: number;
  readonly encoding: { readonly maxBitrate: number; readonly maxFramerate: number };
  readonly resolution: Readonly<Record<'width' | 'height' | 'frameRate' | 'aspectRatio', number>>;
}

function size(width: number, height: number, kbps: number, frameRate: number): CameraSize {
  const aspectRatio = 16 / 9;
  return {
    width,
    height,
    aspectRatio,
    encoding: { maxBitrate: kbps * 1000, maxFramerate: frameRate },
    resolution: { width, height, frameRate, aspectRatio },
  };
}

const tiny = size(320, 180, 160, 20);
const small = size(640, 360, 450, 20);
const medium = size(1280, 720, 1700, 30);
const large = size(1920, 1080, 3000, 30);

/** What the camera takes, and the smaller pictures that are sent beside it for those who see it small. */
const cameraQualityPresets: Readonly<Record<CameraPreset, { capture: CameraSize; layers: CameraSize[] }>> = {
  data_saver: { capture: small, layers: [tiny] },
  balanced: { capture: medium, layers: [tiny, small] },
  high_quality: { capture: large, layers: [small, medium] },
};

export function createCameraCapture(preset: CameraPreset, deviceId: string) {
  const { width, height, encoding } = cameraQualityPresets[preset].capture;
  return {
    ...(deviceId !== 'default' && { deviceId }),
    resolution: { width, height },
    frameRate: encoding.maxFramerate,
  };
}

export function cameraPublishOptions(preset: CameraPreset) {
  const { capture, layers } = cameraQualityPresets[preset];
  return {
    ...(prefersH264() && { videoCodec: 'h264' as const }),
    simulcast: true,
    videoEncoding: capture.encoding,
    videoSimulcastLayers: layers,
    degradationPreference: 'maintain-framerate' as const,
  };
}

/** The largest of the pictures that are sent: a poor connection has to carry the voice first. */
export function chooseCameraLayer(preset: CameraPreset, connection: QualityWord): VideoQuality {
  if (connection === 'poor' || preset === 'data_saver') return 0;
  return connection === 'good' || preset === 'balanced' ? 1 : 2;
}

/** These machines encode H.264 in hardware, everything else in software. */
function prefersH264(): boolean {
  const { userAgent } = navigator;
  const isApple = /iPhone|iPad|iPod/.test(userAgent) || (/AppleWebKit/.test(userAgent) && !/Chrom|Edg/.test(userAgent));
  const codecs = isApple ? (RTCRtpSender.getCapabilities('video')?.codecs ?? []) : [];
  return codecs.some(({ mimeType }) => mimeType.toLowerCase() === 'video/h264');
}
