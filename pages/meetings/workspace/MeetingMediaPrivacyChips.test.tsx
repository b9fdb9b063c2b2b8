import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { idleMeeting, type MeetingParticipant, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingMediaPrivacyChips } from './MeetingMediaPrivacyChips.tsx';

const createPerson = (isLocal: boolean) => ({ isLocal }) as MeetingParticipant;
const self = createPerson(true);
const both = [self, createPerson(false)];

test.each<[words: string, Partial<MeetingSessionSnapshot>]>([
  ['', { participants: [self], muted: false, cameraEnabled: true }],
  ['', { participants: both }],
  ['The others hear you', { participants: both, muted: false }],
  ['The others see you', { participants: both, cameraEnabled: true, screenSharing: true }],
  ['The others hear and see you', { participants: both, muted: false, cameraEnabled: true }],
  ['The others see your screen', { participants: both, screenSharing: true }],
])('says "%s"', (words, changes) => {
  const snapshot = createStore<MeetingSessionSnapshot>({ ...idleMeeting, ...changes });
  const session = { ...snapshot, service: undefined, open: vi.fn(), start: () => () => undefined };
  const { container } = renderInShell(<MeetingMediaPrivacyChips />, [
    { name: 'room', provides: [provide(meetingSession, session)] },
  ]);
  expect(container.querySelector('.meetings-live > span')?.textContent ?? '').toBe(words);
});
