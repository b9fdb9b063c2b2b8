/*
 * Renders the bar in a shell whose voice session is a plain store, then takes the network away.
 * The session itself is left connected throughout, so a changed text can come from the network
 * status alone.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { VoiceBar } from './VoiceBar.tsx';

test('whoever has lost the network reads it at once, before the media server misses them', async () => {
  const snapshot = createStore({
    ...{ ...idleVoice, status: 'connected' as const },
    roomContext: { communityId: 'c', communityName: 'Small world', channelId: 'hall', channelName: 'hall' },
  });
  // The store supplies the snapshot and its subscription. The other members are just enough to
  // stand as a session.
  const session = { ...snapshot, service: undefined, open: vi.fn(), start: () => () => undefined };
  renderInShell(<VoiceBar />, [{ name: 'room', provides: [provide(voiceSession, session)] }]);
  screen.getByText('Voice connected · Small world');
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // The check makes the service look at the network again, and `act` lets the bar render the
  // result before the text is read.
  await act(() => networkStatusService.checkBackendHealth());
  screen.getByText('Reconnecting…');
  // The old text has to be gone. 'Reconnecting…' doesn't match this pattern.
  expect(screen.queryByText(/connected/)).toBeNull();
});
