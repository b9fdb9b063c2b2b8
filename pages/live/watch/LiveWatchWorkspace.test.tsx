/*
 * Renders the workspace over a hand-made watching service and a controlled network, to check when
 * a returning connection leads to a retry. The store stands in for the watching state, so updating
 * it changes what the screen sees.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { LiveWatchWorkspace } from './LiveWatchWorkspace.tsx';
import { liveWatching } from './liveWatching.ts';
import type { LiveWatch } from './parts/watchFacts.ts';

test('a stream goes on by itself when the connection is back, as people read, and not after a call', async () => {
  const become = controlNetwork('offline');
  const comeBack = () => {
    // Goes offline before online, so that every call is a real return of the connection.
    for (const state of ['offline', 'online'] as const) become({ state });
  };
  const watch = createStore<LiveWatch>({
    session: null,
    queue: null,
    joinErrorCode: null,
    phase: 'error',
    adRevision: 0,
    screen: null,
    camera: null,
    isCutOff: true,
  });
  const retry = vi.fn();
  // Spreading the store lends its methods to the service, so the workspace subscribes to this very
  // store.
  const watching = { ...watch, start: () => () => {}, retry, leaveQueue: async () => true, setVolume() {} };
  const provides = [provide(liveWatching, () => watching)];
  const view = renderInShell(<LiveWatchWorkspace liveSessionId="s" onBack={vi.fn()} />, [{ name: 'sample', provides }]);
  await view.findByText('This loads by itself as soon as you’re back.');
  comeBack();
  expect(retry).toHaveBeenCalledOnce();
  act(() => watch.update(last => ({ ...last, joinErrorCode: 'LIVE_ROOM_LEFT', isCutOff: false })));
  comeBack();
  // Still one call in total: with isCutOff false, the second return adds none.
  expect(retry).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
});
