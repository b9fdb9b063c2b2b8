import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '../storage/sampleStorage.ts';
import { createSafeModeService } from './safeModeService.ts';

let storage: ReturnType<typeof stubLocalStorage>;
const lost = vi.fn<(key: string) => void>();

/** Each service is a new start of the page. */
function start(search = '') {
  vi.stubGlobal('location', { search, reload: vi.fn() });
  return createSafeModeService();
}

beforeEach(() => {
  storage = stubLocalStorage();
  lost.mockClear();
  vi.stubGlobal('dispatchEvent', (event: CustomEvent<string>) => lost(event.detail));
});
afterEach(() => vi.unstubAllGlobals());

test('two starts that crash lead to safe mode, and a normal restart leaves it', () => {
  expect(start().recordStartupCrash()).toMatchObject({ active: false, reason: null, disabledServices: [] });
  start().recordStartupCrash();
  const state = start().getStartupState();
  expect(state).toMatchObject({ active: true, reason: 'repeated_startup_crash', crashCount: 2 });
  expect(state.disabledServices).toHaveLength(8);
  start().restartNormally();
  expect(location.reload).toHaveBeenCalled();
  expect(start().getStartupState()).toMatchObject({ active: false, crashCount: 0 });
});

test('a start that held ends the count', () => {
  start().recordStartupCrash();
  start().recordStartupStable();
  expect(start().recordStartupCrash().active).toBe(false);
});

test.each([
  [{ forced: 'true', reason: 'corrupted_local_settings' }, '', 'corrupted_local_settings'],
  [{ forced: 'true', reason: 'boredom' }, '', 'manual_flag'],
  [{ forced: 'true' }, '?safeMode', 'query_flag'],
  [{ forced: 'True', 'startup-crash-count': '-3' }, '', null],
  [{ forced: '1', 'startup-crash-count': 'many' }, '', null],
])('with %j stored and "%s" in the address the reason is %s', (stored, search, reason) => {
  for (const [key, text] of Object.entries(stored)) storage.items.set(`zuvan:safe-mode:${key}`, text);
  expect(start(search).getStartupState()).toMatchObject({ active: reason !== null, reason });
});

test('holds for this page where nothing can be stored, and says so', () => {
  storage.isFull = true;
  const service = start();
  expect(service.enableSafeMode('local_data_migration_failed').reason).toBe('local_data_migration_failed');
  expect(lost.mock.calls).toEqual([['zuvan:safe-mode:forced']]);
  expect(start().getStartupState().active).toBe(false);
});
