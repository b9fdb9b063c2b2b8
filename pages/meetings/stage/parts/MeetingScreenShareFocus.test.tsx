import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice } from '#voice/session/voiceSnapshot.ts';
import { MeetingScreenShareFocus } from './MeetingScreenShareFocus.tsx';

test('whoever no longer pins one of several screens sees again what everybody sees', () => {
  const setFocusedScreenShare = vi.fn();
  const voice = { ...createStore(idleVoice), service: { setFocusedScreenShare } as never };
  const waiting = ['Ben', 'Cem'].map(name => ({ id: `of ${name}`, participantIdentity: name, participantName: name }));
  renderInShell(<MeetingScreenShareFocus shares={[]} waiting={waiting} people={[]} />, [
    { name: 'voice', provides: [standIn(voiceSession, voice)] },
  ]);
  fireEvent.click(screen.getByRole('button', { name: 'Ben' }));
  expect(setFocusedScreenShare).toHaveBeenLastCalledWith('of Ben');
  fireEvent.click(screen.getByRole('button', { name: 'Unpin share' }));
  expect(setFocusedScreenShare).toHaveBeenLastCalledWith(null);
});
