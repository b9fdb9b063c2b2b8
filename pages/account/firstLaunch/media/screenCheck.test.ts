import { expect, test, vi } from 'vitest';
import { captureFailures } from '#voice/capture/captureFailures.ts';
import { pickerFailures } from '#voice/capture/pickerFailures.ts';
import type { ScreenCaptureService } from '#voice/capture/screenCaptureService.ts';
import { TestMediaTrack } from '#voice/devices/testMediaTrack.ts';
import { createScreenCheck } from './screenCheck.ts';

/** A host that takes one choice from each of its lists, as the real one does. */
class Host {
  sources = ['desk', 'browser'];
  lists = 0;
  open: string | undefined;
  answer: Promise<void> | undefined;
  asked = 0;
  captured: TestMediaTrack[] = [];

  readonly listSources = async () => {
    this.open = `list-${++this.lists}`;
    const sources = this.sources.map(id => ({ id, name: id, type: 'screen', thumbnailDataUrl: null }));
    return { ok: true, requestId: this.open, sources };
  };
  readonly selectSource = async (requestId: string, id: string) => {
    if (requestId !== this.open) return pickerFailures.expired();
    this.open = undefined;
    return this.sources.includes(id) ? { ok: true, source: { id } } : pickerFailures.notConfirmed();
  };
  readonly cancelSelection = async (requestId: string) => {
    if (requestId === this.open) this.open = undefined;
  };
  readonly acquireDesktopSourceMedia = async () => {
    this.asked += 1;
    await this.answer;
    const track = new TestMediaTrack('video');
    this.captured.push(track);
    return { ok: true, stream: { getTracks: () => [track], getVideoTracks: () => [track] } };
  };
  start = () => createScreenCheck(this as unknown as ScreenCaptureService, () => true);
}

const live = (host: Host) => host.captured.map(({ readyState }) => readyState === 'live');

test('one screen after another can be looked at, and the last one closes with the step', async () => {
  const host = new Host();
  const check = host.start();
  await check.test();
  expect(check.getSnapshot()).toMatchObject({ status: 'picker-ready', sources: [{ id: 'desk' }, { id: 'browser' }] });
  for (const id of ['desk', 'browser', 'desk']) {
    await check.choose(id);
    check.confirm(true);
    expect(check.getSnapshot()).toMatchObject({ status: 'capture-ready', result: 'passed', chosenId: id });
  }
  expect(live(host)).toEqual([false, false, true]);
  check.leave();
  expect(live(host)).toEqual([false, false, false]);
  expect([check.getSnapshot().result, host.open]).toEqual(['passed', undefined]);
});

test('a window that was closed meanwhile is missing in the list that people then see', async () => {
  const host = new Host();
  const check = host.start();
  await check.test();
  host.sources = ['desk'];
  await check.choose('browser');
  expect(check.getSnapshot()).toMatchObject({ status: 'picker-ready', sources: [{ id: 'desk' }], error: undefined });
});

test('sharing that ends from outside takes back what was proved', async () => {
  const host = new Host();
  const check = host.start();
  await check.test();
  await check.choose('desk');
  check.confirm(true);
  host.captured[0]!.end();
  expect(check.getSnapshot()).toMatchObject({ status: 'stopped', result: 'none', stream: undefined });
});

test('a capture that comes after somebody has left is ended at once', async () => {
  const host = new Host();
  const check = host.start();
  await check.test();
  const { promise, resolve } = Promise.withResolvers<void>();
  host.answer = promise;
  const late = check.choose('desk');
  await vi.waitFor(() => expect(host.asked).toBe(1));
  check.leave();
  resolve();
  await late;
  expect(live(host)).toEqual([false]);
  expect(check.getSnapshot()).toMatchObject({ status: 'not-tested', stream: undefined });
});

test('a refused recording says so', async () => {
  const host = new Host();
  const refused = { ...captureFailures.browserRefused };
  const check = createScreenCheck({ ...host, listSources: async () => refused } as never, () => true);
  await check.test();
  expect(check.getSnapshot()).toMatchObject({
    status: 'permission-blocked',
    result: 'blocked',
    error: 'SCREEN_CAPTURE_PERMISSION_DENIED',
  });
});
