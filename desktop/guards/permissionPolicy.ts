import type { Session, WebContents } from 'electron';

export interface PermissionContext {
  /** The main window or a companion window. */
  appWindow: boolean;
  mainFrame: boolean;
  pageUrl: string;
  requestingUrl?: string | undefined;
  /** Only where the page looks whether it has a permission, not where it asks for one. */
  requestingOrigin?: string | undefined;
}

const grantable = [
  'media',
  'display-capture',
  'fullscreen',
  'notifications',
  'clipboard-sanitized-write',
  'speaker-selection',
];

export function isAllowedDesktopPermission(
  permission: string,
  { appWindow, mainFrame, pageUrl, requestingUrl, requestingOrigin }: PermissionContext,
  isTrustedUrl: (url: string) => boolean,
): boolean {
  if (!grantable.includes(permission) || !appWindow || !mainFrame || !isTrustedUrl(pageUrl)) return false;
  if (requestingUrl && !isTrustedUrl(requestingUrl)) return false;
  if (requestingOrigin === undefined) return Boolean(requestingUrl);
  const page = URL.parse(pageUrl);
  if (page?.protocol !== 'file:') return page?.origin === requestingOrigin.replace(/\/$/, '');
  // All files share the origin that the platform names here, so the address has to vouch for them.
  if (permission === 'media' && requestingOrigin === 'file:///') return Boolean(requestingUrl);
  return ['file://', 'null', requestingUrl].includes(requestingOrigin);
}

export function installDesktopPermissionPolicy(
  session: Session,
  isAppWindow: (contents: WebContents) => boolean,
  isTrustedUrl: (url: string) => boolean,
) {
  const isAllowed = (
    contents: WebContents | null,
    permission: string,
    details: { isMainFrame: boolean; requestingUrl?: string },
    requestingOrigin?: string,
  ) =>
    contents !== null &&
    !contents.isDestroyed() &&
    isAllowedDesktopPermission(
      permission,
      {
        appWindow: isAppWindow(contents),
        mainFrame: details.isMainFrame,
        pageUrl: contents.getURL(),
        requestingUrl: details.requestingUrl,
        requestingOrigin,
      },
      isTrustedUrl,
    );

  session.setPermissionCheckHandler((contents, permission, origin, details) =>
    isAllowed(contents, permission, details, origin),
  );
  session.setPermissionRequestHandler((contents, permission, answer, details) =>
    answer(isAllowed(contents, permission, details)),
  );
  session.setDevicePermissionHandler(() => false);
}
