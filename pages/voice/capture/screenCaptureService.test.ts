import { afterEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#contract/bridge.ts';
import { TestMediaTrack } from '../devices/testMediaTrack.ts';
import { createScreenCaptureService } from './screenCaptureService.ts';

type Host = DesktopBridge['screenCapture'];

const diagnostics = { displayCount: 1, screenSourceCount: 1, windowSourceCount: 0, incompleteDisplays: false };
const screen = {
  id: 'screen:0:0',
  name: 'Screen',
  type: 'screen' as const,
  thumbnailDataUrl: null,
  appIconDataUrl: null,
};

const createService = (host: Partial<Host>, platform = 'linux') =>
  createScreenCaptureService(() => ({ screenCapture: host as Host, getRuntimeInfo: () => ({ platform }) as never }));
const list = (sources: unknown[]): Partial<Host> => ({
  getSources: async ({ requestId }) => ({ ok: true, native: true, requestId, sources: sources as never, diagnostics }),
});

afterEach(() => void vi.unstubAllGlobals());

test('people choose from what the host lists, as far as it is safe to show', async () => {
  const many = Array.from({ length: 70 }, (_, index) => ({ ...screen, id: `window:${index}` }));
  const strange = { ...screen, thumbnailDataUrl: 'https://example.org/picture.png' };
  expect(await createService(list([strange, ...many])).listSources()).toMatchObject({
    ok: true,
    sources: many.slice(0, 50),
  });
  expect(await createService(list([strange])).listSources()).toMatchObject({ error: 'SCREEN_CAPTURE_NO_SOURCES' });
});

test.each([
  ['SCREEN_CAPTURE_USER_ACTION_REQUIRED', 'win32', 'SCREEN_CAPTURE_FAILED', /^Click inside/],
  ['SCREEN_CAPTURE_PERMISSION_DENIED', 'linux', 'SCREEN_CAPTURE_PERMISSION_DENIED', /desktop portal/],
  ['SCREEN_CAPTURE_PERMISSION_DENIED', 'darwin', 'SCREEN_CAPTURE_PERMISSION_DENIED', /^Open System Settings/],
  ['SOMETHING_ELSE', 'darwin', 'SCREEN_CAPTURE_FAILED', /^Review/],
])('a host that answers %s on %s is explained', async (code, platform, error, guidance) => {
  const service = createService({ getSources: async () => ({ ok: false, error: code }) as never }, platform);
  expect(await service.listSources()).toMatchObject({ error, guidance: expect.stringMatching(guidance) as string });
});

test('a choice is confirmed by the host, which knows its size', async () => {
  const sourceDimensions = { width: 2560, height: 1440 };
  const { thumbnailDataUrl: _thumbnail, appIconDataUrl: _icon, ...chosen } = { ...screen, sourceDimensions };
  const service = createService({ selectSource: async () => ({ ok: true, native: true, source: chosen }) });
  expect(await service.selectSource('request', screen.id)).toEqual({ ok: true, source: chosen });
  expect(service.getSourceDimensions(screen.id)).toEqual(sourceDimensions);
  const late = createService({
    selectSource: async () => ({ ok: false, error: 'SCREEN_CAPTURE_SELECTION_EXPIRED' }) as never,
  });
  expect(await late.selectSource('request', screen.id)).toMatchObject({
    message: expect.stringMatching(/expired/) as string,
  });
});

test('a capture that shows nothing is closed again', async () => {
  const track = new TestMediaTrack('video');
  track.stop();
  const sound = new TestMediaTrack('audio');
  const stream = { getVideoTracks: () => [track], getTracks: () => [track, sound] };
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: async () => stream } });
  expect(await createService({}).acquireDesktopSourceMedia(screen.id)).toMatchObject({
    error: 'SCREEN_CAPTURE_FAILED',
  });
  expect(sound.readyState).toBe('ended');
  expect(await createService({}).acquireDesktopSourceMedia('browser:display')).toMatchObject({
    message: expect.stringMatching(/invalid or expired/) as string,
  });
});

test('whoever shares the sound of their machine doesn’t send the voices of a call back', async () => {
  const [screenPicture, ownPicture] = [new TestMediaTrack('video'), new TestMediaTrack('video')];
  const [everything, otherPrograms] = [new TestMediaTrack('audio'), new TestMediaTrack('audio')];
  const streamOf = (...tracks: TestMediaTrack[]) => ({
    getVideoTracks: () => tracks.filter(({ kind }) => kind === 'video'),
    getAudioTracks: () => tracks.filter(({ kind }) => kind === 'audio'),
    addTrack: (track: TestMediaTrack) => tracks.push(track),
  });
  const mediaDevices = {
    getUserMedia: async ({ audio }: { audio: unknown }) => streamOf(screenPicture, ...(audio ? [everything] : [])),
    getDisplayMedia: async ({ audio }: { audio: { restrictOwnAudio?: boolean } }) =>
      streamOf(ownPicture, audio.restrictOwnAudio ? otherPrograms : everything),
  };
  vi.stubGlobal('navigator', { mediaDevices });
  vi.stubGlobal('window', { zuvanDesktop: { getRuntimeInfo: () => ({ platform: 'win32' }) } });
  const answer = await createService({}).acquireDesktopSourceMedia(screen.id, { includeAudio: true });
  const stream = answer.ok ? answer.stream : undefined;
  expect([stream?.getVideoTracks(), stream?.getAudioTracks()]).toEqual([[screenPicture], [otherPrograms]]);
  expect(ownPicture.readyState).toBe('ended');
});

test('a browser without a host asks with its own picker', async () => {
  const refuse = vi.fn().mockRejectedValue(new DOMException('No', 'NotAllowedError'));
  vi.stubGlobal('navigator', { mediaDevices: { getDisplayMedia: refuse } });
  const service = createScreenCaptureService(() => undefined);
  expect(await service.listSources()).toMatchObject({ ok: true, sources: [{ id: 'browser:display' }] });
  expect(await service.selectSource('request', 'browser:display')).toMatchObject({ ok: true });
  expect(await service.acquireBrowserDisplayMedia()).toMatchObject({ error: 'SCREEN_CAPTURE_PERMISSION_DENIED' });
});
