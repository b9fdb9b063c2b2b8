import { app, type IpcMainInvokeEvent, type WebContents } from 'electron';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import { isTrustedDesktopTopFrame } from '../guards/topFrame.ts';
import { appDocument, isTrustedAppUrl } from '../start/appConfig.ts';
import type { SenderTests } from './registerExchanges.ts';

/** How it is known that a request comes from one of the application's own pages. */
export function createSenderTests(
  mainPage: () => WebContents | undefined,
  { ownsWebContents, canReadSession }: CompanionWindowManager,
): Pick<
  SenderTests,
  'application' | 'mainWindow' | 'installedPage' | 'linkOpener' | 'linkPreviewer' | 'sessionReader'
> {
  const application = (event: IpcMainInvokeEvent) =>
    isTrustedDesktopTopFrame(event, isTrustedAppUrl) && (event.sender === mainPage() || ownsWebContents(event.sender));
  const mainWindow = (event: IpcMainInvokeEvent) => application(event) && event.sender === mainPage();

  /** A developer's page may use services of this machine, if the launch says so. */
  const isTrustedLocalPreviewFrame = (event: IpcMainInvokeEvent) =>
    process.env.ZUVAN_ISOLATED_LOCAL_BUILD === '1' &&
    event.sender === mainPage() &&
    isTrustedDesktopTopFrame(event, isOnDevelopmentOrigin);

  return {
    application,
    mainWindow,
    installedPage: event => app.isPackaged && mainWindow(event) && !URL.parse(event.sender.getURL())?.search,
    linkOpener: event => application(event) || isTrustedLocalPreviewFrame(event),
    linkPreviewer: app.isPackaged ? mainWindow : isTrustedLocalPreviewFrame,
    sessionReader: event => application(event) && canReadSession(event.sender),
  };
}

function isOnDevelopmentOrigin(url: string): boolean {
  const page = 'developmentUrl' in appDocument ? URL.parse(appDocument.developmentUrl) : null;
  return page?.protocol === 'http:' && page.hostname === '127.0.0.1' && URL.parse(url)?.origin === page.origin;
}
