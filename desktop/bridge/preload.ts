import { contextBridge } from 'electron';
import { createBridge } from './createBridge.ts';
import { send } from './requests.ts';
import { incomingCallToastRole, notificationToastRole } from './toastRoles.ts';

declare const location: { protocol: string; hostname: string };

const loopback = ['127.0.0.1', 'localhost', '[::1]'];

/** The host decides again, at each request, what the page gets. */
function bridgeForDocument() {
  const { protocol, hostname } = location;
  if (!process.isMainFrame) return null;
  if (protocol === 'file:' || (protocol === 'http:' && loopback.includes(hostname))) return createBridge(process);
  if (protocol !== 'data:') return null;
  if (process.argv.includes(notificationToastRole)) {
    return { desktopNotificationToast: { act: send('desktopNotificationToastAction') } };
  }
  if (process.argv.includes(incomingCallToastRole)) return { incomingCall: { respond: send('incomingCallRespond') } };
  return null;
}

const bridge = bridgeForDocument();
if (bridge) contextBridge.exposeInMainWorld('zuvanDesktop', bridge);
