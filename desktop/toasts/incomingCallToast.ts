import { type BrowserWindow, type IpcMainInvokeEvent, screen, type WebContents } from 'electron';
import { createNotificationAvatarCache } from '../avatars/notificationAvatarCache.ts';
import { incomingCallToastRole } from '../bridge/toastRoles.ts';
import type { IncomingCallAction, IncomingCallToastPayload } from '../contract/exchanges/callExchanges.ts';
import { Refusal } from '../exchanges/handlers.ts';
import { translateMain } from '../texts/mainLocale.ts';
import type { MainWindow } from '../windows/mainWindow.ts';
import { onPageGone } from '../windows/onPageGone.ts';
import type { DesktopNotificationToastHost } from './desktopNotificationToastHost.ts';
import { writeIncomingCallDocument } from './incomingCallDocument.ts';
import { buildToastWindow, isSentByToast, placeInCorner } from './toastWindow.ts';

const size = { width: 324, height: 430 };

export type IncomingCallToast = ReturnType<typeof createIncomingCallToast>;

/**
 * Shows who is calling over other programs, one call at a time. It stays until the person or the page decides, and goes
 * with the page, as nobody else would learn that the call has ended.
 */
export function createIncomingCallToast(
  mainWindow: Pick<MainWindow, 'focusMainWindow' | 'deliver'>,
  otherCards: Pick<DesktopNotificationToastHost, 'standBeside'>,
  prepareNotificationAvatar = createNotificationAvatarCache(),
) {
  let card: { window: BrowserWindow; inviteId: string } | null = null;
  /** The newest call, until somebody has decided about it. */
  let ringing: IncomingCallToastPayload | null = null;
  let forgetPage = () => {};

  function close() {
    card?.window.destroy();
    card = null;
  }

  function dismissIncomingCallToast() {
    ringing = null;
    forgetPage();
    close();
  }

  async function open(call: IncomingCallToastPayload, avatarDataUrl: string) {
    const window = buildToastWindow(incomingCallToastRole, {
      ...size,
      title: translateMain('notification.incomingCall'),
    });
    card = { window, inviteId: call.inviteId };
    window.on('closed', () => {
      if (card?.window === window) card = null;
    });
    try {
      await window.loadURL(writeIncomingCallDocument({ ...call, avatarDataUrl }));
    } catch (error) {
      if (window.isDestroyed()) return;
      window.destroy();
      throw error;
    }
    placeInCorner(window, screen.getPrimaryDisplay(), size);
    otherCards.standBeside(window);
    window.showInactive();
  }

  return {
    /** Refuses when the call has ended, or another has come, before its card was ready. */
    async showIncomingCallToast(page: WebContents, call: IncomingCallToastPayload) {
      forgetPage();
      forgetPage = onPageGone(page, dismissIncomingCallToast);
      ringing = call;
      const { dataUrl } = await prepareNotificationAvatar(call);
      if (ringing === call) {
        close();
        await open(call, dataUrl);
      }
      if (ringing !== call) throw new Refusal('INCOMING_CALL_SUPERSEDED');
    },

    dismissIncomingCallToast,

    handleIncomingCallToastResponse(action: IncomingCallAction) {
      if (!card) return;
      const { inviteId } = card;
      dismissIncomingCallToast();
      mainWindow.focusMainWindow();
      mainWindow.deliver('incomingCallAction', { action, inviteId });
    },

    isIncomingCallToastSender: (event: IpcMainInvokeEvent) => isSentByToast(event, card?.window),
  };
}
