import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  capturePrivacyScope,
  isPrivacyScopeCurrent,
  privacyScopedKey,
  privacyScopedRevision,
  readPrivacyScoped,
  runInPrivacyScope,
  setPrivacyScopeOwner,
  subscribePrivacyScope,
  writePrivacyScoped,
} from './privacySettingsScope.ts';

const items = new Map<string, string>();
const failures = new EventTarget();
const onFailure = vi.fn();
failures.addEventListener('zuvan:device-preference-persistence-failed', onFailure);

beforeEach(() => {
  vi.stubGlobal('dispatchEvent', (event: Event) => failures.dispatchEvent(event));
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem(key: string, text: string) {
      if (key.includes('full')) throw new Error('full');
      items.set(key, text);
    },
  });
});
afterEach(() => {
  setPrivacyScopeOwner(null);
  items.clear();
  onFailure.mockClear();
  vi.unstubAllGlobals();
});

test('a scope ends with its sign-in', () => {
  const listener = vi.fn();
  const leave = subscribePrivacyScope(listener);
  setPrivacyScopeOwner('ada', 'first');
  const scope = capturePrivacyScope();
  setPrivacyScopeOwner('ada');
  expect(isPrivacyScopeCurrent(scope)).toBe(true);
  setPrivacyScopeOwner('ada', 'second');
  expect(isPrivacyScopeCurrent(scope)).toBe(false);
  expect(listener).toHaveBeenCalledTimes(2);
  leave();
});

test('each owner has values of their own, which only they can write', () => {
  setPrivacyScopeOwner('a/b:c');
  const scope = capturePrivacyScope();
  expect(writePrivacyScoped('safety', { hidden: true }, scope)).toBe(true);
  expect(items.get('safety:account:a%2Fb%3Ac')).toBe('{"hidden":true}');
  setPrivacyScopeOwner('bob');
  expect(readPrivacyScoped('safety', capturePrivacyScope())).toBeNull();
  expect(writePrivacyScoped('safety', {}, scope)).toBe(false);
  expect(onFailure).toHaveBeenCalledOnce();
  expect([readPrivacyScoped('safety', scope), privacyScopedRevision('safety', scope)]).toEqual([{ hidden: true }, 1]);
});

test('a value that can’t be stored holds for this page', () => {
  setPrivacyScopeOwner('cem');
  const scope = capturePrivacyScope();
  expect(writePrivacyScoped('full', 1, scope)).toBe(false);
  expect(readPrivacyScoped('full', scope)).toBe(1);
  expect(onFailure).toHaveBeenCalledOnce();
});

test('the demo has one record for everybody, and nobody has none', () => {
  const scope = { owner: null, occurrence: 0 };
  expect([true, false].map(mock => privacyScopedKey('safety', { ...scope, mock }))).toEqual(['safety', null]);
});

test('tasks of one owner wait for each other, also for one that fails', async () => {
  const order: string[] = [];
  const scope = capturePrivacyScope();
  const first = runInPrivacyScope(scope, async () => {
    await Promise.resolve();
    order.push('first');
    throw new Error('failed');
  });
  const second = runInPrivacyScope(scope, async () => void order.push('second'));
  await expect(first).rejects.toThrow('failed');
  await second;
  expect(order).toEqual(['first', 'second']);
});
