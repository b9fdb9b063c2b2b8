import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Store } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { idleMeeting, type MeetingParticipant, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { capabilitiesForRole, type MeetingRole } from '../model/roles.ts';
import * as meetingService from '../session/meetingService.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { rightsNews } from '../session/rightsNews.ts';
import { ShareButton } from './ShareButton.tsx';

let session: Store<MeetingSessionSnapshot>;
vi.spyOn(meetingService, 'createMeetingService').mockImplementation(({ snapshot }) => {
  session = snapshot;
  return { leave: async () => undefined } as ReturnType<typeof meetingService.createMeetingService>;
});

const person = (role: MeetingRole, screenShareAllowed: boolean, isLocal = false) =>
  ({ id: role, identity: role, displayName: role, role, screenShareAllowed, isLocal }) as MeetingParticipant;

/** Ben in a meeting with its host. */
const meeting = (role: MeetingRole, roomMode: 'meeting' | 'stage', isOpen = true): MeetingSessionSnapshot => ({
  ...idleMeeting,
  insideSince: 1,
  role,
  capabilities: capabilitiesForRole(role),
  context: { roomMode } as NonNullable<MeetingSessionSnapshot['context']>,
  participants: [person('host', isOpen), person(role, isOpen, true)],
});

test('whoever may not share their screen learns what would help, and that a host has allowed it', async () => {
  const features = [{ name: 'meeting', keeps: [meetingSession, rightsNews] }];
  const content = (
    <>
      <ShareButton />
      <ToastRegion />
    </>
  );
  const { shell } = renderInShell(content, features, 'ben');
  await shell.use(meetingSession).open();
  const button = screen.getByRole('button', { name: 'Share screen' });
  for (const [snapshot, reason] of [
    [meeting('participant', 'meeting'), /A host can let you .*“Enable screen sharing”/],
    [meeting('viewer', 'stage'), /once you’re on stage/],
    [meeting('participant', 'meeting', false), /Nobody can share/],
  ] as const) {
    act(() => session.set(snapshot));
    expect(button.getAttribute('aria-disabled')).toBe('true');
    expect(button.getAttribute('aria-description')).toMatch(reason);
    expect(button.dataset.tooltip).toMatch(reason);
  }
  expect(screen.queryByText('You can share your screen now.')).toBeNull();
  act(() => session.set(meeting('speaker', 'meeting')));
  await screen.findByText('You can share your screen now.');
  expect(button.getAttribute('aria-disabled')).toBeNull();
  expect(button.dataset.tooltip).toBe('Share screen');
  act(() => session.set(meeting('viewer', 'stage')));
  act(() => session.set(meeting('speaker', 'stage')));
  await screen.findByText('You can speak now.');
  screen.getByText('Microphone muted');
  await shell.stop();
});

test('whoever a host moves to the audience or hands the meeting to hears so, but not who comes in like that', async () => {
  const features = [{ name: 'meeting', keeps: [meetingSession, rightsNews] }];
  const { shell } = renderInShell(<ToastRegion />, features, 'ben');
  await shell.use(meetingSession).open();
  const become = (role: MeetingRole) => act(() => session.set(meeting(role, 'stage')));
  become('host');
  become('speaker');
  expect(screen.queryByText('You host this meeting now.')).toBeNull();
  become('viewer');
  await screen.findByText('You’re in the audience now.');
  become('host');
  await screen.findByText('You host this meeting now.');
  await shell.stop();
});
