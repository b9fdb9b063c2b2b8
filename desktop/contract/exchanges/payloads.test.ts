import { expect, test } from 'vitest';
import { payloads, pushReaders } from './exchanges.ts';
import { MAX_CLIPBOARD_TEXT_LENGTH } from './fileExchanges.ts';

const requestId = 'ABCDEF01-2345-6789';
const card = {
  notificationId: '12345678-1234-1234-1234-123456789012',
  type: 'dm',
  accent: 'teal',
  title: 't'.repeat(160),
  body: '',
  closeLabel: 'Close',
  soundEnabled: true,
  primaryAction: { label: 'Open', action: 'open' },
};
const call = {
  inviteId: 'i',
  callId: 'c',
  conversationId: 'd',
  callerId: 'p',
  callType: 'voice',
  callerDisplayName: ' Ada ',
  startedAt: '2026-01-02T03:04:05Z',
};
const avatarPath = `${'a'.repeat(36)}/avatar/face.png`;
const megabyte = 1024 * 1024;

const read = (name: keyof typeof payloads, value: unknown) => payloads[name]!.read(value);

test.each<[name: keyof typeof payloads, sent: unknown, read: unknown]>([
  ['screenCaptureGetSources', { requestId, userInitiated: true }, { requestId, userInitiated: true }],
  [
    'screenCaptureSelectSource',
    { requestId, sourceId: 'screen:\\\\.\\D1:0' },
    { requestId, sourceId: 'screen:\\\\.\\D1:0' },
  ],
  ['screenCaptureSetContentProtection', true, { enabled: true }],
  [
    'notificationShow',
    { title: ' Hi ', body: 'b'.repeat(300), deepLink: 'file://x' },
    { title: 'Hi', body: 'b'.repeat(240) },
  ],
  ['notificationShow', { title: 'Hi', deepLink: 'zuvan://dm/a', more: 1 }, { title: 'Hi', deepLink: 'zuvan://dm/a' }],
  ['desktopNotificationToastShow', { ...card, more: 1 }, { ...card, more: 1 }],
  ['incomingCallShow', { ...call, more: 1 }, { ...call, callerDisplayName: 'Ada' }],
  ['incomingCallShow', { ...call, callerAvatarUrl: 'file:///x' }, { ...call, callerDisplayName: 'Ada' }],
  ['fileSaveText', { content: 'x' }, { defaultPath: 'zuvan-export.txt', content: 'x' }],
  ['clipboardWriteText', 'x'.repeat(2 * megabyte), 'x'.repeat(MAX_CLIPBOARD_TEXT_LENGTH)],
  ['externalOpenUrl', ' HTTPS://Example.org ', 'https://example.org/'],
  ['cacheClear', 'everything', 'all'],
  ['settingsSet', { closeToTray: false, more: 1 }, { closeToTray: false, closeBehavior: 'quit' }],
  ['settingsSet', { closeToTray: true, closeBehavior: 'quit' }, { closeToTray: false, closeBehavior: 'quit' }],
  ['settingsSet', { closeToTray: true, closeBehavior: 'away' }, { closeToTray: true }],
  ['settingsSet', { launchMinimized: true }, { launchMinimized: true, startupVisibility: 'tray' }],
  ['settingsSet', { selectedCameraId: 7, inputVolume: '1' }, { selectedCameraId: null }],
])('%s reads %j', (name, sent, expected) => {
  expect(read(name, sent)).toEqual(expected);
});

test.each<[name: keyof typeof payloads, sent: unknown]>([
  ['windowControl', 'hide'],
  ['appearanceSetInterfaceScale', 1.15],
  ['appearanceSetInterfaceScale', '1'],
  ['screenCaptureGetSources', { requestId, userInitiated: 1 }],
  ['screenCaptureGetSources', { requestId, userInitiated: true, more: 1 }],
  ['screenCaptureGetSources', { requestId: 'a'.repeat(15), userInitiated: true }],
  ['screenCaptureSelectSource', { requestId, sourceId: `screen:${'1'.repeat(241)}` }],
  ['screenCaptureSelectSource', { requestId, sourceId: 'window:a b' }],
  ['notificationShow', { title: '  ' }],
  ['desktopNotificationToastShow', { ...card, title: 't'.repeat(161) }],
  ['desktopNotificationToastShow', { ...card, accent: 'gold' }],
  ['desktopNotificationToastShow', { ...card, secondaryAction: null }],
  ['desktopNotificationToastShow', { ...card, secondaryAction: { label: 'l'.repeat(81), action: 'open' } }],
  ['incomingCallShow', { ...call, inviteId: 'i'.repeat(129) }],
  ['incomingCallShow', { ...call, startedAt: 'soon' }],
  ['incomingCallShow', { ...call, callerAvatarPath: `${avatarPath}/..` }],
  ['fileSaveText', { content: 'x', defaultPath: null }],
  ['fileSaveText', { content: 'x', defaultPath: 'con.txt' }],
  ['fileSaveText', { content: 'x', defaultPath: 'notes.md' }],
  ['fileSaveText', { content: 'x', defaultPath: ' notes.txt' }],
  ['fileSaveText', { content: 'ä'.repeat(megabyte + 1) }],
  ['externalOpenUrl', 'https://me@example.org'],
  ['externalOpenUrl', 'https://example.org/a b'],
  ['externalOpenUrl', 'https:\\\\example.org'],
  ['externalOpenUrl', 'file:///etc/passwd'],
  ['externalOpenUrl', `https://example.org/${'ü'.repeat(1000)}`],
  ['settingsSet', []],
  ['appOpenPath', 'temp'],
])('%s refuses %j', (name, sent) => {
  expect(read(name, sent)).toBeNull();
});

test('pushes of another form are dropped', () => {
  expect(pushReaders.trayAction({ action: 'dnd', status: 'dnd', muted: 'yes' })).toBeNull();
  expect(pushReaders.desktopNotificationToastEvent({ action: 'destroy', notificationId: 'n' })).toBeNull();
  expect(pushReaders.deepLinkOpen('zuvan://admin/x')).toBeNull();
  expect(pushReaders.companionFocusChanged(undefined)).toEqual({ conversationId: '' });
});
