import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';

/** Steps of quality, the lowest first. The lowest is only for networks in trouble. */
export const screenRungs = ['480p', '720p', '1080p', '1440p', '4k'] as const;
export type ScreenRung = (typeof screenRungs)[number];

/** What people choose. The last three are older names. */
export type ScreenTarget = 'auto' | Exclude<ScreenRung, '480p'> | 'presentation' | 'balanced' | 'performance';

export const screenTargets: readonly ScreenTarget[] = [
  'auto',
  '720p',
  '1080p',
  '1440p',
  '4k',
  'presentation',
  'balanced',
  'performance',
] as const;

export interface ScreenCaptureOptions {
  readonly includeAudio: boolean;
  readonly frameRate: 30 | 60;
  readonly content: 'text' | 'motion';
  readonly videoCodec?: 'vp8' | 'h264' | 'vp9' | 'av1';
  /** The server has asked for little. */
  readonly serverEconomy?: boolean;
  /** What the network carries, in bits per second, as far as anybody measured it. */
  readonly availableUplinkBps?: number | undefined;
  /** What the voice takes of it. */
  readonly microphoneReserveBps?: number;
}

export interface ScreenProfile extends SourceDimensions {
  readonly frameRate: number;
  /** In bits per second. */
  readonly estimatedUplinkBitrate: number;
}

interface Rung extends SourceDimensions {
  readonly kbps: Readonly<Record<30 | 60, number>>;
}

const rungs: Readonly<Record<ScreenRung, Rung>> = {
  '480p': { width: 854, height: 480, kbps: { 30: 800, 60: 1_200 } },
  '720p': { width: 1280, height: 720, kbps: { 30: 1_500, 60: 2_500 } },
  '1080p': { width: 1920, height: 1080, kbps: { 30: 3_000, 60: 5_000 } },
  '1440p': { width: 2560, height: 1440, kbps: { 30: 5_000, 60: 8_000 } },
  '4k': { width: 3840, height: 2160, kbps: { 30: 9_000, 60: 16_000 } },
};

const leastBitrate = 150_000;

/** What people choose is called like this today. Older settings and versions know other names of these sizes. */
export function toOfferedTarget(target: ScreenTarget): 'auto' | Exclude<ScreenRung, '480p'> {
  if (target === 'presentation' || target === 'balanced') return '1080p';
  return target === 'performance' ? '720p' : target;
}

export function toRung(target: ScreenTarget | ScreenRung): ScreenRung {
  const rung = target === '480p' ? target : toOfferedTarget(target);
  return rung === 'auto' ? '4k' : rung;
}

/** The first step that a source fits on without being made smaller. */
export function coverSource({ width, height }: SourceDimensions): ScreenRung {
  const covers = (rung: ScreenRung) =>
    rungs[rung].width >= Math.max(width, height) && rungs[rung].height >= Math.min(width, height);
  return screenRungs.find(covers) ?? '4k';
}

/** Whether a source is smaller than what somebody has chosen. "Automatic" promises no size. */
export function fallsShort({ width, height }: SourceDimensions, target: ScreenTarget): boolean {
  const wanted = rungs[toRung(target)];
  const isSmaller = Math.max(width, height) < wanted.width && Math.min(width, height) < wanted.height;
  return target !== 'auto' && isSmaller;
}

/** Nobody has measured a machine yet that manages 4K with 60 pictures a second, and text has no use for them. */
const canShow60Fps = (target: ScreenTarget | ScreenRung, content: ScreenCaptureOptions['content']): boolean =>
  content === 'motion' && toRung(target) !== '4k';

/** What is captured and sent for a target. The source keeps its proportions, and a small one stays small. */
export function createScreenProfile(
  target: ScreenTarget | ScreenRung,
  options: Omit<ScreenCaptureOptions, 'includeAudio'>,
  source: SourceDimensions | undefined,
): ScreenProfile {
  if (options.serverEconomy)
    return { ...fitInto(rungs['720p'], source), frameRate: 15, estimatedUplinkBitrate: 800_000 };
  const wanted = screenRungs.indexOf(toRung(target));
  const name = screenRungs[source ? Math.min(wanted, screenRungs.indexOf(coverSource(source))) : wanted]!;
  const frameRate = options.frameRate === 60 && canShow60Fps(target, options.content) ? 60 : 30;
  const bitrate = rungs[name].kbps[frameRate] * 1000;
  const available = options.availableUplinkBps
    ? options.availableUplinkBps - (options.microphoneReserveBps ?? 0)
    : bitrate;
  return {
    ...fitInto(rungs[name], source),
    frameRate,
    estimatedUplinkBitrate: Math.max(leastBitrate, Math.min(bitrate, available)),
  };
}

/** Encoders want even sizes. A length that only a rounding has made odd loses nothing. */
function fitInto(box: SourceDimensions, source: SourceDimensions | undefined): SourceDimensions {
  if (!source) return { width: box.width, height: box.height };
  const long = Math.max(source.width, source.height);
  const short = Math.min(source.width, source.height);
  const scale = Math.min(1, box.width / long, box.height / short);
  const even = (length: number) => Math.max(2, 2 * Math.floor((length * scale + 0.01) / 2));
  return { width: even(source.width), height: even(source.height) };
}

export const toSize = (size: {
  readonly width?: number | null | undefined;
  readonly height?: number | null | undefined;
}): SourceDimensions | undefined =>
  size.width && size.height ? { width: size.width, height: size.height } : undefined;
