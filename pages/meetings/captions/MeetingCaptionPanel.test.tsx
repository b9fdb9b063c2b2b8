import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingCaptionPanel } from './MeetingCaptionPanel.tsx';
import { meetingCaptionsService } from './meetingCaptionsService.ts';

test('however much was said, whoever takes back their consent finds the way before it', () => {
  const line = { id: 'first', speakerIdentity: 'grace', speakerName: 'Grace', text: 'Who brings cake?', isFinal: true };
  const captions = {
    ...createStore({ status: 'active', canStart: true, consentDecision: 'accepted', lines: [line] } as const),
    lookAgain() {},
  };
  renderInShell(<MeetingCaptionPanel />, [
    {
      name: 'meeting',
      provides: [standIn(meetingSession, createStore(idleMeeting)), standIn(meetingCaptionsService, captions)],
    },
  ]);
  const said = screen.getByText(line.text);
  for (const name of ['Withdraw transcription consent', 'Stop captions'])
    expect(said.compareDocumentPosition(screen.getByRole('button', { name }))).toBe(Node.DOCUMENT_POSITION_PRECEDING);
});

test('nobody reads that there are no captions before the backend has said so', () => {
  const state = createStore({ status: 'unavailable', isAnswered: false, hasFailed: false, lines: [] });
  const provides = [
    standIn(meetingSession, createStore(idleMeeting)),
    standIn(meetingCaptionsService, { ...state, lookAgain() {} }),
  ];
  renderInShell(<MeetingCaptionPanel />, [{ name: 'meeting', provides }]);
  expect(screen.queryByText(/isn’t available here yet/)).toBeNull();
  act(() => state.update(now => ({ ...now, isAnswered: true })));
  screen.getByText(/isn’t available here yet/);
});
