import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { PersonRow } from './PersonRow.tsx';

test('who hosts a meeting and who is muted is told also to those who can’t see it', () => {
  const ada = { identity: 'ada', displayName: 'Ada', role: 'host', microphoneEnabled: false } as MeetingParticipant;
  renderInShell(<PersonRow person={ada} />);
  expect(screen.getByRole('button', { name: /Ada/ }).getAttribute('aria-description')).toBe('Host, Muted');
});
