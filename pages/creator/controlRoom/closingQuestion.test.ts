import { afterAll, expect, test, vi } from 'vitest';
import type { Closing } from '#contract/exchanges/windowExchanges.ts';
import { createStore } from '#core/state/store.ts';
import { type PreparedBroadcast, preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { closingQuestion } from './closingQuestion.ts';

afterAll(() => vi.unstubAllGlobals());

test('whoever closes the window to the tray while they are live ends their stream first, or keeps the window', async () => {
  let close = async (_: Closing) => {};
  const wish = vi.fn(async () => {});
  const onAsked = (listener: typeof close) => {
    close = listener;
    return () => {};
  };
  vi.stubGlobal('window', { zuvanDesktop: { closing: { wish, onAsked } } });
  const own = createStore<PreparedBroadcast | null>({ id: 'kettles', roomName: 'stage' });
  const features = [{ name: 'sample', keeps: [closingQuestion], provides: [standIn(preparedBroadcast, own)] }];
  const { dialogs, start } = createShell({ features, userId: 'ada', report: vi.fn() });
  start();
  for (const isEnded of [false, true]) {
    const closing = close('hide');
    await vi.waitFor(() => expect(dialogs.getSnapshot()).toHaveLength(1));
    if (isEnded) own.set(null);
    dialogs.close(dialogs.getSnapshot()[0]!.id);
    await closing;
    expect(wish.mock.calls.flat().includes('close' as never)).toBe(isEnded);
  }
});
