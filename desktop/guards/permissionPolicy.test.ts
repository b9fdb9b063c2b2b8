import { expect, test } from 'vitest';
import { isAllowedDesktopPermission, type PermissionContext } from './permissionPolicy.ts';

const file = 'file:///app/index.html';
const page = 'http://localhost:5173/';
const isTrusted = (url: string) => [file, page].includes(url);

test.each<[permission: string, context: Partial<PermissionContext>, allowed: boolean]>([
  ['media', { requestingUrl: file }, true],
  ['media', { requestingUrl: file, mainFrame: false }, false],
  ['media', { requestingUrl: file, appWindow: false }, false],
  ['geolocation', { requestingUrl: file }, false],
  ['media', { requestingUrl: 'https://example.org/' }, false],
  ['media', {}, false],
  ['media', { requestingOrigin: 'file:///' }, false],
  ['media', { requestingOrigin: 'file:///', requestingUrl: file }, true],
  ['notifications', { requestingOrigin: 'file://' }, true],
  ['notifications', { requestingOrigin: 'https://example.org' }, false],
  ['notifications', { pageUrl: page, requestingOrigin: page }, true],
  ['notifications', { pageUrl: page, requestingOrigin: 'http://localhost:5174' }, false],
  ['notifications', { pageUrl: 'https://example.org/', requestingOrigin: 'https://example.org' }, false],
])('%s with %j: %s', (permission, context, allowed) => {
  const given = { appWindow: true, mainFrame: true, pageUrl: file, ...context };
  expect(isAllowedDesktopPermission(permission, given, isTrusted)).toBe(allowed);
});
