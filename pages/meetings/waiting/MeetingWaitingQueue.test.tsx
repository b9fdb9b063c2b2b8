import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { MeetingWaitingQueue } from './MeetingWaitingQueue.tsx';
import { meetingWaitingRoomService } from './meetingWaitingRoomService.ts';

const person = (name: string) => ({
  id: name,
  userId: name,
  displayName: name,
  requestedRole: 'participant' as const,
  message: '',
  isInvited: false,
  requestedAt: '2026-01-01T12:00:00Z',
});

test('hosts who can’t see the door hear also the first one who waits there', async () => {
  let tell = () => {};
  vi.spyOn(meetingWaitingRoomService, 'subscribe').mockImplementation((_, onChange) => {
    tell = onChange;
    return () => {};
  });
  const list = vi.spyOn(meetingWaitingRoomService, 'list').mockResolvedValue({ ok: true, data: [] });
  renderInShell(<MeetingWaitingQueue roomId="room" />);
  list.mockResolvedValue({ ok: true, data: [person('Ada')] });
  tell();
  // Only alerts are read that come together with their words.
  expect((await screen.findByRole('alert')).textContent).toMatch(/^Waiting room: Ada/);
});

test('whoever looks for somebody finds them among many who wait, and still sees how many there are', async () => {
  vi.spyOn(meetingWaitingRoomService, 'subscribe').mockReturnValue(() => {});
  vi.spyOn(meetingWaitingRoomService, 'list').mockResolvedValue({ ok: true, data: ['Ada', 'Ben', 'Cem'].map(person) });
  renderInShell(<MeetingWaitingQueue roomId="room" wanted="be" />);
  await screen.findByText('Ben');
  expect(screen.getAllByRole('listitem')).toHaveLength(1);
  screen.getByText('3');
  expect(screen.queryByRole('button', { name: 'Admit all' })).toBeNull();
});

test('a host learns that the door can’t be seen, and finds whom they leave there by trying again', async () => {
  let look = () => {};
  vi.spyOn(meetingWaitingRoomService, 'subscribe').mockImplementation((_, onChange) => {
    look = onChange;
    return () => {};
  });
  const list = vi.spyOn(meetingWaitingRoomService, 'list').mockResolvedValue(failure('NETWORK'));
  vi.spyOn(meetingWaitingRoomService, 'resolve').mockResolvedValue({ ok: true, data: undefined });
  renderInShell(<MeetingWaitingQueue roomId="room" />);
  // Of a lost connection the window itself tells.
  await act(async () => {});
  expect(screen.queryByRole('region')).toBeNull();
  list.mockResolvedValue(failure('MEETING_WAITING_LIST_FAILED'));
  act(look);
  await screen.findByText('Who is waiting couldn’t be read.');
  list.mockResolvedValue({ ok: true, data: [person('Ada')] });
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText(/^Participant · Asks to join/);
  fireEvent.click(screen.getByRole('button', { name: 'Admit' }));
  await screen.findByText('Ada was admitted.');
});
