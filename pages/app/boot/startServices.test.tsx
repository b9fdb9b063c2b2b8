import { afterEach, expect, test, vi } from 'vitest';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

/** In a new page, as after an end without a warning. */
async function start() {
  vi.resetModules();
  vi.stubGlobal('document', document.implementation.createHTMLDocument());
  const { startServices } = await import('./startServices.ts');
  startServices(true);
  return crashRecoveryStore.shouldShowRecoveryDialog();
}

test('each run that never came to an end is noticed, also after somebody has read of an earlier one', async () => {
  vi.stubGlobal('zuvanDesktop', {});
  expect(await start()).toBe(false);
  expect(await start()).toBe(true);
  crashRecoveryStore.dismissRecoveryDialog();
  expect(await start()).toBe(true);
  crashRecoveryStore.dismissRecoveryDialog();
  crashRecoveryStore.recordCleanShutdown();
  expect(await start()).toBe(false);
});
