import type { Session as ElectronSession } from 'electron';
import type { WebFrameMain } from '../contents/WebFrameMain.ts';

type CheckHandler = Parameters<ElectronSession['setPermissionCheckHandler']>[0];
type RequestHandler = Parameters<ElectronSession['setPermissionRequestHandler']>[0];
type Permission = Parameters<NonNullable<RequestHandler>>[1];

/** As in Electron, pages may do everything until the host sets a handler. */
export class Permissions {
  checkHandler: CheckHandler = null;
  requestHandler: RequestHandler = null;

  check(contents: object, permission: string, frame: WebFrameMain): boolean {
    const details = { ...describe(frame), mediaType: 'unknown' } as const;
    const origin = frame.origin === 'file://' && permission === 'media' ? 'file:///' : frame.origin;
    return this.checkHandler?.(contents as never, permission as Permission, origin, details) ?? true;
  }

  request(contents: object, permission: string, frame: WebFrameMain, details: object): Promise<boolean> {
    const { requestHandler } = this;
    if (!requestHandler) return Promise.resolve(true);
    return new Promise(resolve => {
      requestHandler(contents as never, permission as Permission, resolve, { ...describe(frame), ...details });
    });
  }
}

const describe = (frame: WebFrameMain) => ({
  isMainFrame: frame.parent === null,
  requestingUrl: frame.url,
  securityOrigin: frame.origin,
});
