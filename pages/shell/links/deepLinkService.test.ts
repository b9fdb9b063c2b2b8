import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DeepLinkAction } from './deepLink.ts';
import { createDeepLinkService } from './deepLinkService.ts';

const recovery = 'zuvan://auth/reset-password?code=12345678';
const read: DeepLinkAction[] = [];
const add = (link: DeepLinkAction) => void read.push(link);
const end = vi.fn();
let open: (link: string) => void;

beforeEach(() => {
  read.length = 0;
  const onOpen = vi.fn((listener: typeof open) => {
    open = listener;
    return end;
  });
  vi.stubGlobal('window', { zuvanDesktop: { deepLinks: { onOpen } } });
});
afterEach(() => vi.unstubAllGlobals());

test('keeps the last sixteen links, each once, until somebody reads them', () => {
  const service = createDeepLinkService();
  expect([service.startNativeListener(), service.startNativeListener()]).toEqual([end, end]);
  for (let number = 1; number <= 17; number += 1) open(`zuvan://dm/${number}`);
  open('zuvan://dm/17');
  open('zuvan://settings');
  const stopReading = service.readPlaces(add);
  expect(read.map(link => 'conversationId' in link && link.conversationId)).toEqual(
    Array.from({ length: 16 }, (_, at) => `${at + 2}`),
  );
  open('zuvan://friends');
  expect(read.at(-1)).toEqual({ type: 'friends' });
  stopReading();
  open('zuvan://friends');
  expect(read).toHaveLength(17);
});

test('only the system can bring a link that signs somebody in', () => {
  const service = createDeepLinkService();
  service.startNativeListener();
  service.readPlaces(add);
  service.readSignIns(add);
  expect(service.handleDeepLink('zuvan://friends').ok).toBe(true);
  expect(service.handleDeepLink(recovery).ok).toBe(false);
  open(recovery);
  expect(read).toEqual([{ type: 'friends' }, { type: 'passwordRecovery', code: '12345678' }]);
});

test('in a browser the page’s own address brings somebody back, once', () => {
  const replaceState = vi.fn();
  vi.stubGlobal('window', {});
  vi.stubGlobal('history', { state: 'kept', replaceState });
  vi.stubGlobal('document', { documentElement: { dataset: { runtime: 'web' } } });
  vi.stubGlobal('location', new URL('http://localhost:4000/auth/verify-email?token_hash=12345678'));
  const service = createDeepLinkService();
  service.startNativeListener();
  service.startNativeListener();
  service.readSignIns(add);
  expect(read).toEqual([{ type: 'emailVerification', tokenHash: '12345678', authType: 'signup' }]);
  expect(replaceState.mock.calls).toEqual([['kept', '', '/auth/verify-email?app=1']]);
});
