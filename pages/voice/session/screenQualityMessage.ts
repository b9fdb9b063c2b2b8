import { isRecord } from '#core/values/isRecord.ts';
import { type ScreenTarget, screenTargets } from '../capture/screenProfiles.ts';

/** What somebody who shares a screen tells the others of its quality. */
export interface ScreenQualityMessage {
  readonly v: 1;
  readonly trackSid: string;
  readonly preset: ScreenTarget;
  readonly frameRate: 30 | 60;
  readonly captureFrameRate: number | null;
  readonly content: 'text' | 'motion';
  readonly width: number | null;
  readonly height: number | null;
  readonly sourceWidth: number | null;
  readonly sourceHeight: number | null;
  readonly systemAudio: 'off' | 'publishing' | 'muted' | 'unavailable' | 'ended';
}

export const screenQualityTopic = 'zuvan.media.screen-quality.v1';

const longest = 1024;
const oneOf =
  (...words: readonly unknown[]) =>
  (value: unknown) =>
    words.includes(value);
const isUpTo = (value: unknown, limit: number) => typeof value === 'number' && Number.isFinite(value) && value <= limit;
const isLength = (value: unknown) => value === null || (isUpTo(value, 32_768) && (value as number) > 0);

const rules: Readonly<Record<keyof ScreenQualityMessage, (value: unknown) => boolean>> = {
  v: oneOf(1),
  trackSid: value => typeof value === 'string' && /^[\w-]{1,128}$/.test(value),
  preset: oneOf(...screenTargets),
  frameRate: oneOf(30, 60),
  captureFrameRate: value => value === null || (isUpTo(value, 60) && (value as number) >= 0),
  content: oneOf('text', 'motion'),
  width: isLength,
  height: isLength,
  sourceWidth: isLength,
  sourceHeight: isLength,
  systemAudio: oneOf('off', 'publishing', 'muted', 'unavailable', 'ended'),
};

export const encodeScreenQualityMessage = (message: ScreenQualityMessage): Uint8Array<ArrayBuffer> =>
  new TextEncoder().encode(JSON.stringify(pick(message)));

/** Undefined for everything that isn't such a message: it comes from other people's machines. */
export function decodeScreenQualityMessage(bytes: Uint8Array): ScreenQualityMessage | undefined {
  if (bytes.length > longest) return undefined;
  try {
    const value: unknown = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
    const isMessage =
      isRecord(value) &&
      Object.entries(rules).every(([name, isValid]) => Object.hasOwn(value, name) && isValid(value[name]));
    return isMessage ? pick(value as unknown as ScreenQualityMessage) : undefined;
  } catch {
    return undefined;
  }
}

const pick = (message: ScreenQualityMessage) =>
  Object.fromEntries(
    Object.keys(rules).map(name => [name, message[name as keyof ScreenQualityMessage]]),
  ) as unknown as ScreenQualityMessage;
