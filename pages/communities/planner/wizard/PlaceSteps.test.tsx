import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { eventService } from '../../events/eventService.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../../rules/sampleCommunity.ts';
import { RepeatField } from '../look/RepeatField.tsx';
import { type EventDraft, emptyEventDraft } from './eventDraft.ts';
import { LocationStep, ScheduleStep } from './PlaceSteps.tsx';

function Location() {
  const [draft, setDraft] = useState<EventDraft>({ ...emptyEventDraft(), communityId: 'sky' });
  return <LocationStep draft={draft} onChange={changes => setDraft(last => ({ ...last, ...changes }))} />;
}

test('people meet in the first voice room of their community, also where its rooms come later than that choice', () => {
  const channels = [sampleChannel('welcome'), sampleChannel('table', { type: 'voice' })];
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels }];
  const { shell } = renderInShell(<Location />, [], 'linus');
  fireEvent.click(screen.getByRole('radio', { name: 'Voice room' }));
  act(() =>
    shell.use(communityStore).addCommunity(sampleCommunity({ categories, currentUserMembershipUserId: 'linus' })),
  );
  expect(screen.getByRole('combobox', { name: 'Voice room' }).textContent).toContain('table');
});

test('nobody who plans a whole day has to mend a time', () => {
  renderInShell(<ScheduleStep draft={{ ...emptyEventDraft(), isAllDay: true }} onChange={vi.fn()} />);
  expect(screen.queryByLabelText('Time')).toBeNull();
});

test('people can leave out how the address of a meeting begins', () => {
  const onChange = vi.fn();
  renderInShell(<LocationStep draft={{ ...emptyEventDraft(), locationType: 'external' }} onChange={onChange} />);
  fireEvent.change(screen.getByLabelText('External meeting URL'), { target: { value: 'meet.example/tea' } });
  expect(onChange).toHaveBeenCalledExactlyOnceWith({ meetingUrl: 'https://meet.example/tea' });
});

test('events repeat only where the backend plans the next dates; what repeats already can be ended there, and says when it comes', async () => {
  vi.spyOn(eventService, 'listRepeats').mockResolvedValue(failure('NOT_OFFERED'));
  const field = { start: new Date('2030-01-31T18:00Z'), timeZone: 'UTC', onChange: vi.fn() };
  const { unmount } = renderInShell(<RepeatField {...field} rule={null} />);
  await vi.waitFor(() => expect(screen.queryByText('Repeats')).toBeNull());
  unmount();
  renderInShell(<RepeatField {...field} rule="FREQ=MONTHLY" />);
  await act(async () => {});
  screen.getByText('Repeats');
  screen.getByText(/^Then Thu, Feb 28 · Sun, Mar 31 · Tue, Apr 30\./);
});
