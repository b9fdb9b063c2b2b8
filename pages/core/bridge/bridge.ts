import type { DesktopBridge } from '#contract/bridge.ts';

declare global {
  interface Window {
    zuvanDesktop?: Partial<DesktopBridge>;
  }
}

/** The host's bridge. A page without a host, or with one that lacks the member, does without that feature. */
export const bridge = (): Partial<DesktopBridge> | undefined =>
  typeof window === 'undefined' ? undefined : window.zuvanDesktop;
