import type { WindowAction } from '#contract/exchanges/windowExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { loggingService } from '#core/logging/loggingService.ts';

/** The window has no frame of the system, so its pages draw the buttons. */
export const windowControls = {
  /** False in a browser, whose window has buttons of its own. */
  areNeeded: (): boolean => Boolean(bridge()?.windowControl),

  /** Answers whether the window is maximized then, or null when the host did nothing. */
  async run(action: WindowAction): Promise<boolean | null> {
    try {
      const reply = await bridge()?.windowControl?.(action);
      if (reply?.ok) return reply.maximized;
    } catch (error) {
      loggingService.logWarn('The host did not control the window.', { action, error }, 'window');
    }
    return null;
  },

  /** Tells at once and after each change whether the window is maximized. */
  followMaximized(listener: (isMaximized: boolean) => void): () => void {
    const host = bridge();
    const leave = host?.onWindowMaximizeStateChanged?.(listener);
    host?.isWindowMaximized?.().then(listener, error => {
      loggingService.logWarn('The state of the window is unknown.', { error }, 'window');
    });
    return () => leave?.();
  },
};
