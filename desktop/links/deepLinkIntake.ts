import { app } from 'electron';
import { isSafeDeepLink, parseDesktopDeepLink } from '../contract/links/deepLink.ts';
import type { MainWindow } from '../windows/mainWindow.ts';

export const extractDeepLinkFromArgs = (parameters: string[]): string | undefined => parameters.find(isSafeDeepLink);

/** Takes links from the operating system and from notifications. What the application doesn't serve is dropped. */
export function createDeepLinkIntake(mainWindow: Pick<MainWindow, 'focusMainWindow' | 'deliver'>) {
  let pendingDeepLinkActivation = false;
  return {
    /** Whether the application was started by a link that came before it was ready. */
    get pendingDeepLinkActivation() {
      return pendingDeepLinkActivation;
    },
    handleNativeDeepLink(value: unknown) {
      const link = parseDesktopDeepLink(value);
      if (!link.ok) return;
      if (app.isReady()) mainWindow.focusMainWindow();
      else pendingDeepLinkActivation = true;
      if (link.kind === 'renderer') mainWindow.deliver('deepLinkOpen', link.url);
    },
  };
}
