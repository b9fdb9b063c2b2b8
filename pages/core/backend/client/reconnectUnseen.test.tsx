import { afterEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { startSample } from '#local/backend/core/testing/sampleClients.ts';
import { buildClient } from './buildClient.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('a window that is closed to the tray hears again of what happens after a lost connection', async () => {
  vi.stubGlobal('WebSocket', WebSocket);
  const { backend, stop } = await startSample();
  const client = buildClient({ url: backend.address, anonKey: backend.publicKey });
  const states: string[] = [];
  client.channel('tray').subscribe(state => states.push(state));
  await expect.poll(() => states).toEqual(['SUBSCRIBED']);

  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  backend.trouble.closeSockets();
  await expect.poll(() => states).toEqual(['SUBSCRIBED', 'CHANNEL_ERROR', 'SUBSCRIBED']);
  await client.removeAllChannels();
  await client.auth.dispose();
  await stop();
});
