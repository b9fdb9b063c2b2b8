import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { createOwnRecord } from './ownRecord.ts';

let storage: ReturnType<typeof stubLocalStorage>;
const onFailure = vi.fn();
beforeEach(() => {
  storage = stubLocalStorage();
  vi.stubGlobal('dispatchEvent', onFailure);
});
afterEach(() => vi.unstubAllGlobals());

const open = (userId: string) => createOwnRecord({ key: 'safety', userId, read: stored => stored ?? 'nothing' });

test('each person has a record of their own', () => {
  expect(open('a/b:c').set({ hidden: true })).toBe(true);
  expect(Object.fromEntries(storage.items)).toEqual({
    'safety:account:a%2Fb%3Ac': '{"hidden":true}',
  });
  expect([open('a/b:c'), open('ben')].map(record => record.getSnapshot())).toEqual([{ hidden: true }, 'nothing']);
  expect(onFailure).not.toHaveBeenCalled();
});

test('what can’t be stored holds as long as the sign-in', () => {
  const record = open('cem');
  storage.isFull = true;
  expect(record.set(1)).toBe(false);
  expect([record.getSnapshot(), open('cem').getSnapshot()]).toEqual([1, 'nothing']);
  expect(onFailure.mock.calls.map(([{ type, detail }]) => [type, detail])).toEqual([
    ['zuvan:device-preference-persistence-failed', 'safety'],
  ]);
});
