import { afterEach, expect, test, vi } from 'vitest';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

/** In a new page, as after an end without a warning. */
async function start(meanwhile = () => {}) {
  vi.resetModules();
  vi.stubGlobal('document', document.implementation.createHTMLDocument());
  const { startServices } = await import('./startServices.ts');
  meanwhile();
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

test('a page that is reloaded before it has started is no crash, nor is one that starts just then', async () => {
  vi.stubGlobal('zuvanDesktop', {});
  const leave = () => dispatchEvent(new Event('pagehide'));
  await start(leave);
  expect(await start()).toBe(false);
  leave();
  expect(await start()).toBe(false);
});
