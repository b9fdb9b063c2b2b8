import { setImmediate as nextTurn } from 'node:timers/promises';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { Notification } from 'electron';
import { expect, test } from 'vitest';
import type { Caller } from '../exchanges/handlers.ts';
import type { DesktopNotificationToastHost } from '../toasts/desktopNotificationToastHost.ts';
import { createNotificationHandlers } from './notificationHandlers.ts';

setFlagsFromString('--expose_gc');
const collectGarbage: () => void = runInNewContext('gc');

test('a notification still leads somewhere after Windows has moved it to the notification centre', async () => {
  let shown: WeakRef<Notification> | undefined;
  const { show } = Notification.prototype;
  Notification.prototype.show = function () {
    shown = new WeakRef(this);
  };
  const opened: string[] = [];
  const handlers = createNotificationHandlers({} as DesktopNotificationToastHost, link => opened.push(link));
  await handlers.notificationShow({} as Caller, { title: 'A new message', deepLink: 'zuvan://dm/ben' });
  Notification.prototype.show = show;

  shown?.deref()?.emit('close', { reason: 'timedOut' });
  await nextTurn();
  collectGarbage();
  shown?.deref()?.emit('click', {});
  expect(opened).toEqual(['zuvan://dm/ben']);
  // The host keeps its handlers for as long as it runs.
  expect(await handlers.notificationGetCapability({} as Caller)).toEqual({ supported: true });
});
