import { expect, test } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { createLinkPreviewSuppression } from './linkPreviewSuppression.ts';

test('a removed link preview stays removed, by either id of its message', () => {
  const device = createDeviceStorage();
  createLinkPreviewSuppression(device).add('client-1');
  const later = createLinkPreviewSuppression(device);
  expect([later.has('m1', 'client-1'), later.has('m1', null), later.has('client-1')]).toEqual([true, false, true]);
  for (let id = 2; id <= 502; id += 1) later.add(`client-${id}`);
  expect(createLinkPreviewSuppression(device).has('client-1')).toBe(false);
});
