import { expect, test } from 'vitest';
import {
  decodeScreenQualityMessage,
  encodeScreenQualityMessage,
  type ScreenQualityMessage,
} from './screenQualityMessage.ts';

const message: ScreenQualityMessage = {
  v: 1,
  trackSid: 'TR_screen-1',
  preset: 'auto',
  frameRate: 30,
  captureFrameRate: 29.9,
  content: 'text',
  width: 1920,
  height: 1080,
  sourceWidth: null,
  sourceHeight: null,
  systemAudio: 'off',
};
const write = (value: unknown) => new TextEncoder().encode(JSON.stringify(value));

test('what one side tells of its screen is what the other reads', () => {
  expect(decodeScreenQualityMessage(encodeScreenQualityMessage(message))).toEqual(message);
  expect(decodeScreenQualityMessage(write({ ...message, more: 1 }))).toEqual(message);
});

test.each([
  [{ frameRate: 24 }],
  [{ preset: '8k' }],
  [{ systemAudio: 'on' }],
  [{ width: 0 }],
  [{ width: 40_000 }],
  [{ captureFrameRate: 61 }],
  [{ sourceWidth: undefined }],
  [{ trackSid: 'TR screen' }],
  [{ more: 'x'.repeat(1024) }],
])('a message with %o is no message', change => {
  expect(decodeScreenQualityMessage(write({ ...message, ...change }))).toBeUndefined();
});

test('bytes that are no text are no message', () => {
  expect(decodeScreenQualityMessage(new Uint8Array([0xff, 0xfe]))).toBeUndefined();
});
