import type { DesktopBridge } from '#contract/bridge.ts';
import { bridge } from '../bridge/bridge.ts';
import type { DurableStorage } from './durableSessionStore.ts';
import { isCompanionWindow } from './pageRuntime.ts';

/** The host answers at once. An answer that was lost on the way must not be waited for until the next start. */
const patience = 2_500;

/** What the host kept when the page began, until this page changes it: no other does. */
let keptAtStart: Promise<string | null> | undefined;

/** Has the host look for a remembered sign-in while the page is still being prepared. */
export function preloadRememberedSession(): void {
  if (isCompanionWindow()) return;
  keptAtStart = bridge()?.rememberedAuth?.get();
  keptAtStart?.catch(() => {
    keptAtStart = undefined;
  });
}

/** The host keeps a single text, so keys mean nothing to it. */
export const hostSessionStore = (rememberedAuth: DesktopBridge['rememberedAuth']): DurableStorage => ({
  async getItem() {
    const kept = await Promise.race([keptAtStart, new Promise<undefined>(done => setTimeout(done, patience))]);
    if (kept !== undefined) return kept;
    keptAtStart = undefined;
    return rememberedAuth.get();
  },
  setItem(_key, value) {
    keptAtStart = undefined;
    return rememberedAuth.set(value);
  },
  removeItem() {
    keptAtStart = undefined;
    return rememberedAuth.remove();
  },
});
