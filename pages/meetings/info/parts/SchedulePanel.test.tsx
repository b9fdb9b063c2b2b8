import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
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
