import { afterAll, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createAttention } from './attention.ts';

afterAll(() => vi.unstubAllGlobals());

test('nobody reads what comes while their window is locked or behind others', () => {
  const page = Object.assign(new EventTarget(), { hasFocus: (): boolean => true });
  vi.stubGlobal('document', page);
  vi.stubGlobal('window', page);
  const attention = createAttention();
  const lock = createStore(false);
  const stop = attention.start(lock);
  attention.show('general', true);
  const isReading = () => attention.isReading('general');
  expect(isReading()).toBe(true);
  lock.set(true);
  expect(isReading()).toBe(false);
  lock.set(false);
  expect(isReading()).toBe(true);
  page.hasFocus = () => false;
  page.dispatchEvent(new Event('blur'));
  expect(isReading()).toBe(false);
  stop();
});
