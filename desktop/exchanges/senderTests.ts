import { app, type IpcMainInvokeEvent, type WebContents } from 'electron';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import { isTrustedDesktopTopFrame } from '../guards/topFrame.ts';
import { appDocument, isTrustedAppUrl } from '../start/appConfig.ts';
import type { SenderTests } from './registerIpcHandlers.ts';

/** How it is known that a request comes from one of the application's own pages. */
export function createSenderTests(
  mainPage: () => WebContents | undefined,
  { ownsWebContents, canReadSession }: CompanionWindowManager,
): Pick<
  SenderTests,
  'application' | 'mainWindow' | 'installedPage' | 'linkOpener' | 'linkPreviewer' | 'sessionReader'
> {
  const isTrustedIpcEvent = (event: IpcMainInvokeEvent) =>
    isTrustedDesktopTopFrame(event, isTrustedAppUrl) && (event.sender === mainPage() || ownsWebContents(event.sender));
  const isTrustedMainWindowIpcEvent = (event: IpcMainInvokeEvent) =>
    isTrustedIpcEvent(event) && event.sender === mainPage();
  const isTrustedPackagedMainFrame = (event: IpcMainInvokeEvent) =>
    app.isPackaged && isTrustedMainWindowIpcEvent(event) && !URL.parse(event.sender.getURL())?.search;

  /** A developer's page may use services of this machine, if the launch says so. */
  const isTrustedLocalPreviewFrame = (event: IpcMainInvokeEvent) =>
    process.env.ZUVAN_ISOLATED_LOCAL_BUILD === '1' &&
    event.sender === mainPage() &&
    isTrustedDesktopTopFrame(event, isOnDevelopmentOrigin);

  return {
    application: isTrustedIpcEvent,
    mainWindow: isTrustedMainWindowIpcEvent,
    installedPage: isTrustedPackagedMainFrame,
    linkOpener: event => isTrustedIpcEvent(event) || isTrustedLocalPreviewFrame(event),
    linkPreviewer: app.isPackaged ? isTrustedMainWindowIpcEvent : isTrustedLocalPreviewFrame,
    sessionReader: event => isTrustedIpcEvent(event) && canReadSession(event.sender),
  };
}

function isOnDevelopmentOrigin(url: string): boolean {
  const page = 'developmentUrl' in appDocument ? URL.parse(appDocument.developmentUrl) : null;
  return page?.protocol === 'http:' && page.hostname === '127.0.0.1' && URL.parse(url)?.origin === page.origin;
}
