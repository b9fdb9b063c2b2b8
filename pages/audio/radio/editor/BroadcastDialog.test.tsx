import { fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { audioDataSource } from '../../catalogue/audioDataSource.ts';
import type { Station } from '../parts/station.ts';
import { BroadcastDialog } from './BroadcastDialog.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada } = smallPeople;
const waiting = { state: 'waiting', reload() {}, update() {} } as const;
const community = sampleCommunity({ kind: 'radio', ownerId: ada.id });
const station: Station = {
  community,
  access: getCommunityAccess(ada.id, community),
  isHost: true,
  mayPlan: true,
  seesSchedule: true,
  broadcasts: waiting,
  about: waiting,
  chat: undefined,
  nameOf: () => undefined,
};

test('whoever corrects the description leaves the broadcast where another host has moved it meanwhile', async () => {
  const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Kettle radio' });
  const plan = { community_id: id, host_user_id: ada.id, title: 'Whistles', starts_at: '2030-01-01T14:00:00.000Z' };
  const stored = world.db(radio_sessions).insert({ ...plan, status: 'scheduled' });
  const broadcast = dataOf(await audioDataSource.getRadioSession(stored.id));
  const onClose = vi.fn();
  renderInShell(<BroadcastDialog station={station} broadcast={broadcast} onClose={onClose} />, [], ada.id);
  const [moved] = world.db(radio_sessions).update({ id: stored.id }, { starts_at: '2030-01-01T21:00:00.000Z' });
  fireEvent.change(screen.getByRole('textbox', { name: 'Description' }), { target: { value: 'Steam, mostly' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(world.db(radio_sessions).get(stored.id)).toMatchObject({
    starts_at: moved!.starts_at,
    description: 'Steam, mostly',
  });
});

test('a broadcast isn’t planned for a time that has passed, as when somebody types 8 for the evening', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-01-01T15:00') });
  onTestFinished(() => void vi.useRealTimers());
  const onClose = vi.fn();
  renderInShell(<BroadcastDialog station={station} broadcast={undefined} onClose={onClose} />, [], ada.id);
  fireEvent.change(screen.getByRole('textbox', { name: /^Title/ }), { target: { value: 'Whistles' } });
  const [time] = screen.getAllByLabelText('Time');
  fireEvent.change(time!, { target: { value: '8' } });
  fireEvent.blur(time!);
  fireEvent.click(screen.getByRole('button', { name: 'Plan broadcast' }));
  await screen.findByText('Start time cannot be in the past.');
  expect(onClose).not.toHaveBeenCalled();
});
