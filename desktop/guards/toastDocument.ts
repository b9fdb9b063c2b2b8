import { randomBytes } from 'node:crypto';
import type { WebContents } from 'electron';

/** The small windows over other programs show documents that the host writes itself. */
export const isLocalToastDocument = (url: string): boolean => url.startsWith('data:text/html;charset=utf-8,');

/** Only what carries the nonce runs or styles, and nothing is loaded. Each document needs a policy of its own. */
export function createLocalToastDocumentPolicy(allowInlineImage = false): { nonce: string; csp: string } {
  const nonce = randomBytes(18).toString('base64');
  const csp =
    `default-src 'none'; script-src 'nonce-${nonce}'; style-src 'nonce-${nonce}'; base-uri 'none'; form-action 'none';` +
    (allowInlineImage ? ' img-src data:;' : '');
  return { nonce, csp };
}

/** Keeps a toast window on the document that it was given. */
export function lockLocalToastNavigation(contents: Pick<WebContents, 'on' | 'setWindowOpenHandler'>) {
  contents.setWindowOpenHandler(() => ({ action: 'deny' }));
  contents.on('will-navigate', event => event.preventDefault());
  contents.on('will-redirect', event => event.preventDefault());
  contents.on('will-attach-webview', event => event.preventDefault());
}
