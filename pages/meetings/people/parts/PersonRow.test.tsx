import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingScreen } from '../../screen/meetingScreen.ts';
import { PersonRow } from './PersonRow.tsx';

const ada = { identity: 'ada', displayName: 'Ada', role: 'host', microphoneEnabled: false } as MeetingParticipant;

test('who hosts a meeting, who is muted and who has dropped out is told also to those who can’t see it', () => {
  const { shell } = renderInShell(<PersonRow person={{ ...ada, presence: 'reconnecting' }} />);
  const row = screen.getByRole('button', { name: 'Focus on Ada' });
  expect(row.getAttribute('aria-description')).toBe('Host - Reconnecting, Muted');
  fireEvent.click(row);
  expect(shell.use(meetingScreen).getSnapshot()).toMatchObject({ focusedIdentity: 'ada', layout: 'speaker' });
  fireEvent.click(screen.getByRole('button', { name: 'Remove focus from Ada' }));
  expect(shell.use(meetingScreen).getSnapshot().focusedIdentity).toBeNull();
});
