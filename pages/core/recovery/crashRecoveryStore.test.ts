import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { loggingService } from '../logging/loggingService.ts';
import { stubLocalStorage } from '../storage/sampleStorage.ts';
import { crashRecoveryStore as store } from './crashRecoveryStore.ts';

let storage: ReturnType<typeof stubLocalStorage>;

/** Each document is a new start. */
function open(runtime?: 'web') {
  vi.stubGlobal('document', { documentElement: { dataset: { runtime } } });
  return store.recordStartupOpened();
}

const crash = () => store.recordCrash(new TypeError('secret'), loggingService.captureException(new Error('secret')));

beforeEach(() => {
  storage = stubLocalStorage();
});
afterEach(() => vi.unstubAllGlobals());

test('a start after a run that never ended suspects an unclean shutdown, once', () => {
  expect(open()).toBeNull();
  store.recordStartupStable();
  const record = open();
  expect(record).toMatchObject({ errorName: 'UncleanShutdownPlaceholder', suspectedUncleanShutdown: true });
  const state = storage.items.get('zuvan:crash-recovery:runtime-state');
  expect(store.recordStartupOpened()).toEqual(record);
  expect(storage.items.get('zuvan:crash-recovery:runtime-state')).toBe(state);
  expect(open('web')).toBeNull();
  store.clearCrashState();
  store.recordCleanShutdown();
  store.recordStartupStable();
  expect(open()).toBeNull();
});

test('asks about a crash until it is dismissed, and about the next one again', () => {
  expect(store.shouldShowRecoveryDialog()).toBe(false);
  crash();
  expect(store.shouldShowRecoveryDialog()).toBe(true);
  store.dismissRecoveryDialog();
  expect(store.shouldShowRecoveryDialog()).toBe(false);
  crash();
  expect(store.shouldShowRecoveryDialog()).toBe(true);
});

test('keeps no words of an error, nor those that earlier versions kept', () => {
  const stored = {
    timestamp: 'then',
    errorName: 'Ada Lovelace',
    userMessage: 'secret',
    logId: 'log-1',
    diagnostics: 1,
  };
  storage.items.set('zuvan:last-renderer-crash', JSON.stringify(stored));
  expect(store.getLastCrash()).toMatchObject({ errorName: 'Error', userMessage: 'Corvela could not finish starting.' });
  expect(storage.items.get('zuvan:last-renderer-crash')).not.toMatch(/secret|Ada|diagnostics/);
  crash();
  expect(JSON.parse(store.getDiagnosticsText()).lastCrash.errorName).toBe('TypeError');
  expect(storage.items.get('zuvan:last-renderer-crash')).not.toContain('secret');
});
