import { act, fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { meetingInviteService } from '../../invitations/meetingInviteService.ts';
import { SchedulePanel } from './SchedulePanel.tsx';

const next = createStore<Date | undefined>(undefined);
const Panel = () => (
  <SchedulePanel roomId="board" plannedFor={useStoreValue(next)} eventId="event" onPlanned={vi.fn()} />
);

test('whoever plans begins with the date that holds, also where it is known a moment later', async () => {
  const schedule = vi.spyOn(meetingInviteService, 'schedule').mockResolvedValue({ ok: true, data: undefined } as never);
  renderInShell(<Panel />);
  const planned = new Date(Date.now() + 90 * 60_000);
  act(() => next.set(planned));
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Plan it' })));
  expect(schedule).toHaveBeenCalledWith('board', {
    starts: planned,
    ends: new Date(planned.getTime() + 60 * 60_000),
    eventId: 'event',
  });
});

test('a time of today that has passed plans no meeting for this moment', async () => {
  const schedule = vi.spyOn(meetingInviteService, 'schedule');
  schedule.mockClear();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-09-01T12:20') });
  onTestFinished(() => void vi.useRealTimers());
  const planned = new Date('2027-09-01T18:00');
  renderInShell(<SchedulePanel roomId="board" plannedFor={planned} onPlanned={vi.fn()} />);
  const [time] = screen.getAllByLabelText('Time');
  fireEvent.change(time!, { target: { value: '4' } });
  fireEvent.blur(time!);
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Plan it' })));
  expect(time).toHaveProperty('value', '4:00 AM');
  expect(schedule).not.toHaveBeenCalled();
});

test('the next meeting is proposed for the same hour, also where the clocks change before it', async () => {
  vi.stubEnv('TZ', 'America/Santiago');
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-09-01T18:20-04:00') });
  onTestFinished(() => void vi.unstubAllEnvs().useRealTimers());
  serverClock.hear(new Date().toUTCString());
  renderInShell(<SchedulePanel roomId="board" plannedFor={undefined} onPlanned={vi.fn()} />);
  expect(screen.getAllByLabelText('Time').map(time => (time as HTMLInputElement).value)).toEqual([
    '6:00 PM',
    '7:00 PM',
  ]);
});
