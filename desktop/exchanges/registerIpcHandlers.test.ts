import { afterEach, expect, test, vi } from 'vitest';
import { answerInvoke } from '#local/shell/contents/ipcMain.ts';
import { type Handlers, Refusal } from './handlers.ts';
import { registerIpcHandlers, type SenderTests } from './registerIpcHandlers.ts';

afterEach(() => vi.restoreAllMocks());

const trusted = { sender: 'the main page' };
const isTrusted = (event: object) => event === trusted;
const senders = new Proxy({} as SenderTests, { get: () => isTrusted });

const handlers = {
  windowControl(_caller, action) {
    if (action === 'close') throw new Refusal('WINDOW_NOT_FOUND');
    if (action === 'minimize') throw new Error('The system says no');
    return { action, maximized: true };
  },
  windowIsMaximized() {
    throw new Error('The system says no');
  },
  companionReadSession: () => null,
  companionReturnToMain: () => true,
} satisfies Partial<Handlers>;
registerIpcHandlers(handlers as Partial<Handlers> as Handlers, senders);

test.each([
  ['a request', trusted, 'maximize', { ok: true, native: true, action: 'maximize', maximized: true }],
  ['a foreign page', {}, 'maximize', { ok: false, native: true, error: 'UNTRUSTED_IPC_SENDER' }],
  ['a wrong payload', trusted, 'hide', { ok: false, native: true, error: 'INVALID_WINDOW_ACTION' }],
  ['a refusal', trusted, 'close', { ok: false, native: true, error: 'WINDOW_NOT_FOUND' }],
  ['a failure that has a code', trusted, 'minimize', { ok: false, native: true, error: 'WINDOW_ACTION_FAILED' }],
])('%s', async (_, event, action, answer) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(await answerInvoke(event, 'windowControl', [action])).toEqual(answer);
});

test('a failure without a code fails the request', async () => {
  await expect(answerInvoke(trusted, 'windowIsMaximized', [])).rejects.toThrow('The system says no');
});

test('what answers in its own form refuses in it, or fails', async () => {
  expect(await answerInvoke({}, 'companionReadSession', [])).toBeNull();
  expect(await answerInvoke(trusted, 'companionReturnToMain', [])).toBe(true);
  await expect(answerInvoke({}, 'companionReturnToMain', [])).rejects.toThrow('UNTRUSTED_IPC_SENDER');
});
