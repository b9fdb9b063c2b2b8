import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { CreateEventWizard } from './CreateEventWizard.tsx';
import { emptyEventDraft } from './eventDraft.ts';
import { AudienceStep } from './PeopleSteps.tsx';

const press = (name: string) => act(async () => void fireEvent.click(screen.getByRole('button', { name })));

afterEach(() => localStorage.clear());

test('what was typed is there the next time, until it is stored or the person begins anew', async () => {
  const [onCreated, onClose] = [vi.fn(), vi.fn()];
  const wizard = <CreateEventWizard onCreated={onCreated} onClose={onClose} />;
  const first = renderInShell(wizard);
  expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true);
  expect(screen.queryByRole('button', { name: 'Start over' })).toBeNull();
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Balloons' } });
  await press('Continue');
  await press('Close create wizard');
  expect(onClose).toHaveBeenCalledOnce();
  onClose.mockReset();
  first.unmount();

  const next = renderInShell(wizard);
  screen.getByText('New event · Schedule');
  screen.getByText('Balloons');
  await press('Start over');
  expect(screen.getByLabelText(/^Title/)).toHaveProperty('value', '');
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });

  for (let step = 1; step < 3; step++) await press('Continue');
  fireEvent.click(screen.getByRole('radio', { name: 'Voice room' }));
  for (let step = 3; step < 8; step++) await press('Continue');
  screen.getByText('Voice room');
  const kites = { id: 'kites', status: 'published' } as CommunityEvent;
  const createEvent = vi
    .spyOn(eventService, 'createEvent')
    .mockResolvedValueOnce(failure('EVENT_START_PAST'))
    .mockResolvedValue({ ok: true, data: kites });
  // The second half of a double press on "Continue".
  fireEvent.click(screen.getAllByRole('button', { name: 'Publish' }).at(-1)!, { detail: 2 });
  expect(createEvent).not.toHaveBeenCalled();
  await press('Publish');
  screen.getByText('Start time cannot be in the past.');
  expect(onCreated).not.toHaveBeenCalled();
  await press('Publish');
  expect(createEvent).toHaveBeenLastCalledWith(expect.objectContaining({ title: 'Kites', status: 'published' }));
  expect(onCreated).toHaveBeenCalledExactlyOnceWith(kites);
  expect(onClose).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
  next.unmount();
  renderInShell(wizard);
  expect(screen.getByLabelText(/^Title/)).toHaveProperty('value', '');
});

test('whoever plans on when its time has passed says the new one before anything else', async () => {
  const wizard = <CreateEventWizard onCreated={vi.fn()} onClose={vi.fn()} />;
  const first = renderInShell(wizard);
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  for (let step = 0; step < 3; step++) await press('Continue');
  screen.getByText('New event · Audience');
  first.unmount();
  vi.useFakeTimers({ now: Date.now() + 86_400_000, toFake: ['Date'] });
  renderInShell(wizard);
  screen.getByText('New event · Schedule');
  vi.useRealTimers();
});

test('a step isn’t left with an end before its start', async () => {
  renderInShell(<CreateEventWizard onCreated={vi.fn()} onClose={vi.fn()} />);
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  await press('Continue');
  const [, end] = screen.getAllByLabelText('Time');
  for (let quarters = 0; quarters < 5; quarters++) fireEvent.keyDown(end!, { key: 'ArrowDown' });
  await press('Continue');
  screen.getByText('End time must be after start time.');
});

test('a plain event can be published once people know when, and names its place if it has one', async () => {
  const onCreated = vi.fn();
  const { shell } = renderInShell(<CreateEventWizard onCreated={onCreated} onClose={vi.fn()} />);
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  await press('Continue');
  // They may belong to communities that aren't there yet.
  expect(screen.queryByRole('button', { name: 'Publish' })).toBeNull();
  await act(() => shell.use(communityStore).reloadCommunities());
  screen.getByRole('button', { name: 'Publish' });
  await press('Back');
  expect(screen.queryByRole('button', { name: 'Publish' })).toBeNull();
  await press('Continue');
  await press('Continue');
  fireEvent.click(screen.getByRole('radio', { name: 'Physical' }));
  await press('Publish');
  screen.getByText('Venue name is required for physical events.');
  fireEvent.change(screen.getByLabelText(/^Place/), { target: { value: 'The park' } });
  const kites = { id: 'kites', status: 'published' } as CommunityEvent;
  const createEvent = vi.spyOn(eventService, 'createEvent').mockResolvedValue({ ok: true, data: kites });
  await press('Publish');
  expect(createEvent).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ status: 'published', locationData: { venueName: 'The park' } }),
  );
  expect(onCreated).toHaveBeenCalledExactlyOnceWith(kites);
  createEvent.mockRestore();
});

test('whoever has begun before their community is there plans for it and for nobody else', async () => {
  const createEvent = vi.spyOn(eventService, 'createEvent').mockResolvedValue(failure('EVENT_START_PAST'));
  const { shell } = renderInShell(<CreateEventWizard onCreated={vi.fn()} onClose={vi.fn()} />);
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  const club = sampleCommunity({ currentUserMembershipUserId: shell.userId, discoveryListed: false });
  act(() => shell.use(communityStore).addCommunity(club));
  await press('Continue');
  await press('Publish');
  expect(createEvent).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ communityId: club.id, visibility: 'community_only' }),
  );
  createEvent.mockRestore();
});

test('whoever is in several communities says for which it is before they publish', async () => {
  const { shell } = renderInShell(<CreateEventWizard onCreated={vi.fn()} onClose={vi.fn()} />);
  for (const id of ['runners', 'players']) {
    const community = sampleCommunity({ id, currentUserMembershipUserId: shell.userId });
    act(() => shell.use(communityStore).addCommunity(community));
  }
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  for (let step = 1; step < 3; step++) await press('Continue');
  expect(screen.queryByRole('button', { name: 'Publish' })).toBeNull();
  await press('Continue');
  screen.getByRole('combobox', { name: 'Community' });
  screen.getByRole('button', { name: 'Publish' });
});

test('whoever meets in a park says where, and a step that is done leads back to what was filled in there', async () => {
  renderInShell(<CreateEventWizard onCreated={vi.fn()} onClose={vi.fn()} />);
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: 'Kites' } });
  for (let step = 1; step < 3; step++) await press('Continue');
  fireEvent.click(screen.getByRole('radio', { name: 'Physical' }));
  await press('Continue');
  screen.getByText('New event · Location');
  fireEvent.change(screen.getByLabelText(/^Place/), { target: { value: 'The park' } });
  await press('Continue');
  expect(screen.queryByRole('button', { name: 'Details' })).toBeNull();
  await press('Basics');
  expect(screen.getByLabelText(/^Title/)).toHaveProperty('value', 'Kites');
});

test.each([
  [true, undefined],
  [false, 'community_only'],
])('strangers see what a public community plans only if it is in Discover: %s', async (discoveryListed, visibility) => {
  const onChange = vi.fn();
  const { shell } = renderInShell(<AudienceStep draft={emptyEventDraft()} onChange={onChange} />);
  const community = sampleCommunity({ discoveryListed, currentUserMembershipUserId: shell.userId });
  act(() => shell.use(communityStore).addCommunity(community));
  fireEvent.click(screen.getByRole('combobox', { name: 'Community' }));
  const option = await screen.findByRole('option', { name: community.name });
  fireEvent.pointerDown(option);
  fireEvent.click(option);
  expect(onChange).toHaveBeenCalledExactlyOnceWith({ communityId: community.id, ...(visibility && { visibility }) });
});
