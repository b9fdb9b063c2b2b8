import { expect, test } from 'vitest';
import { createPersonalStorage } from './personalStorage.ts';
import { createDeviceStorage } from './sampleStorage.ts';

test('what people leave on a shared device is apart, and goes with each of them', () => {
  const device = createDeviceStorage();
  device.write('settings', '{}');
  const [ada, ben] = ['ada', 'ben'].map(person => createPersonalStorage(person, device));
  ada!.write('drafts', { stars: 'Half a thou' });
  ada!.write('unsent', { m1: 'Hello' });
  ben!.write('drafts', { stars: 'Mine' });
  expect([ada!.read('drafts'), ben!.read('unsent')]).toEqual([{ stars: 'Half a thou' }, {}]);
  ada!.clear();
  expect([ada!.isEmpty(), ben!.isEmpty()]).toEqual([true, false]);
  ben!.write('drafts', {});
  expect([ben!.isEmpty(), device.keys()]).toEqual([true, ['settings']]);
});
