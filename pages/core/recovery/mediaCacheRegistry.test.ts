import { expect, test } from 'vitest';
import { createMediaCacheRegistry } from './mediaCacheRegistry.ts';

test('forgets what nobody used for longest', () => {
  const registry = createMediaCacheRegistry();
  const register = (number: number) => registry.register({ key: `User:${number}`, url: `u${number}`, kind: 'avatar' });
  for (let number = 1; number <= 120; number += 1) register(number);
  expect(registry.resolve(' user:1')).toBe('u1');
  register(121);
  expect([registry.resolve('user:1'), registry.resolve('user:2')]).toEqual(['u1', null]);
  expect(registry.getSummary()).toMatchObject({ entries: 120, byKind: { avatar: 120, sticker_placeholder: 0 } });
  registry.invalidateByPrefix('USER:1');
  expect(registry.getSummary().entries).toBe(87);
});

test('keeps private attachments out', () => {
  const registry = createMediaCacheRegistry();
  const entry = { key: 'a', url: 'b', privacy: 'private' };
  expect(registry.register({ ...entry, kind: 'attachment_full' })).toBeNull();
  expect(registry.register({ ...entry, kind: 'avatar' })).toMatchObject(entry);
});
