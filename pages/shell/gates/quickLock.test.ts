import { expect, test, vi } from 'vitest';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { createQuickLock } from './quickLock.ts';

test('a window stays locked through a restart, for whoever locked it', () => {
  stubLocalStorage();
  const before = createQuickLock('ada');
  const end = vi.fn();
  const begin = vi.fn(() => end);
  const stop = before.whileUnlocked(begin);
  before.lock();
  expect([begin.mock.calls.length, end.mock.calls.length]).toEqual([1, 1]);
  before.unlock();
  before.lock();
  stop();
  expect([begin.mock.calls.length, end.mock.calls.length]).toEqual([2, 2]);

  expect(createQuickLock('ben').getSnapshot()).toBe(false);
  const restarted = createQuickLock('ada');
  expect(restarted.getSnapshot()).toBe(true);
  restarted.unlock();
  expect([restarted.getSnapshot(), createQuickLock('ada').getSnapshot()]).toEqual([false, false]);
  vi.unstubAllGlobals();
});

test('what comes from outside rests while nobody can use the window without an update', () => {
  const end = vi.fn();
  const stop = createQuickLock('ada').whileUnlocked(() => end);
  remoteConfigService.applyConfig({ minimumSupportedVersion: '900.0.0' });
  expect(end).toHaveBeenCalledOnce();
  stop();
  remoteConfigService.applyConfig({}, 'defaults');
});
