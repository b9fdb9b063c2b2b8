import { expect, onTestFinished, test, vi } from 'vitest';
import { TestMediaTrack } from '../devices/testMediaTrack.ts';
import { openScreen } from './openScreen.ts';

test('a shared screen ends with its display, and no other one does', async () => {
  let lose = (_sourceId: string) => {};
  const onDisplayGone = (hear: typeof lose) => {
    lose = hear;
  };
  const getUserMedia = async () => {
    const tracks = [new TestMediaTrack('video')];
    return { getVideoTracks: () => tracks };
  };
  vi.stubGlobal('window', { zuvanDesktop: { screenCapture: { onDisplayGone } } });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  onTestFinished(() => void vi.unstubAllGlobals());
  const ended: string[] = [];
  for (const id of ['screen:0:0', 'screen:1:0']) {
    const { stream } = await openScreen(id, 'auto', { content: 'text', frameRate: 30, includeAudio: false });
    stream.getVideoTracks()[0]!.addEventListener('ended', () => ended.push(id));
  }
  lose('screen:1:0');
  expect(ended).toEqual(['screen:1:0']);
});
