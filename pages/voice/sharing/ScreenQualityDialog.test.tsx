import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { ScreenQualityDialog } from './ScreenQualityDialog.tsx';

test('the quality of one’s own screen is over with that screen, and not while the screen moves to a new connection', () => {
  const own = { id: 'local:1', isLocal: true, participantIdentity: 'ada', participantName: 'Ada' };
  const share = { ...own, stream: {} as MediaStream };
  const shared = { ...idleVoice, screenSharing: true, screenShares: [share] };
  const voice = createStore(shared);
  const onClose = vi.fn();
  const provides = [standIn(voiceSession, voice)];
  renderInShell(<ScreenQualityDialog of={share} onClose={onClose} />, [{ name: 'voice', provides }]);
  expect(screen.getByRole('dialog')).toBeTruthy();
  act(() => voice.set({ ...shared, screenShares: [] }));
  expect(onClose).not.toHaveBeenCalled();
  act(() => voice.set({ ...shared, screenShares: [], screenSharing: false }));
  expect(onClose).toHaveBeenCalled();
});
