import type { WebContents } from 'electron';

type Contents = Pick<WebContents, 'getURL' | 'mainFrame' | 'on' | 'setWindowOpenHandler'>;

/**
 * Keeps a window on the application's document. What a trusted page wants to open elsewhere goes to `openExternal`,
 * without which it is only blocked.
 */
export function guardDesktopNavigation(
  contents: Contents,
  isTrustedUrl: (url: string) => boolean,
  openExternal?: (url: string) => void,
) {
  contents.setWindowOpenHandler(({ url, referrer, postBody }) => {
    const comesFromUs = isTrustedUrl(contents.getURL()) && (!referrer.url || isTrustedUrl(referrer.url));
    if (!postBody && comesFromUs && !isTrustedUrl(url)) openExternal?.(url);
    return { action: 'deny' };
  });
  contents.on('will-navigate', event => {
    if (isTrustedUrl(event.url)) return;
    event.preventDefault();
    if (event.initiator === contents.mainFrame && isTrustedUrl(contents.getURL())) openExternal?.(event.url);
  });
  contents.on('will-redirect', event => {
    if (!event.isMainFrame || !isTrustedUrl(event.url)) event.preventDefault();
  });
  contents.on('will-frame-navigate', event => {
    if (!event.isMainFrame && !['about:srcdoc', 'about:blank'].includes(event.url)) event.preventDefault();
  });
  contents.on('will-attach-webview', event => event.preventDefault());
}
