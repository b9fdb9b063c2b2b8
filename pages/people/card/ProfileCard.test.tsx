import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { moderationDialog } from '#communities/menus/menuServices.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { provide } from '#shell/kernel/service.ts';
import { view } from '#shell/navigation/view.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { describeMember } from '../members/memberProfileLoader.ts';
import type { ProfileRecord } from '../records/profileRecord.ts';
import { profileService } from '../records/profileService.ts';
import { OwnStatus } from './OwnStatus.tsx';
import { ProfileCard } from './ProfileCard.tsx';
import type { ProfileDetails } from './useProfileDetails.ts';

const ada = sampleMember('ada');
const profile = describeMember({ member: ada, viewerUserId: 'ada', followedUserIds: [] });

function SlowCard() {
  const [details, setDetails] = useState<ProfileDetails>({});
  return (
    <>
      <ProfileCard member={ada} details={details} />
      <button type="button" onClick={() => setDetails({ profile })}>
        Details arrive
      </button>
    </>
  );
}

test('whoever writes a status goes on writing when the rest of their card arrives', () => {
  renderInShell(<SlowCard />, [], 'ada');
  const field = screen.getByLabelText('Status');
  fireEvent.change(field, { target: { value: 'Baking' } });
  fireEvent.click(screen.getByRole('button', { name: 'Details arrive' }));
  expect(screen.getByLabelText('Status')).toBe(field);
  expect(field).toHaveProperty('value', 'Baking');
});

const stored = createStore('');
const StoredStatus = () => <OwnStatus statusText={useStoreValue(stored)} />;

test('a status that is changed in the settings after it was written here stands here too', async () => {
  vi.spyOn(profileService, 'updateCurrentProfile').mockResolvedValue({ ok: true, data: {} as ProfileRecord });
  renderInShell(<StoredStatus />);
  const field = screen.getByLabelText('Status');
  fireEvent.change(field, { target: { value: 'Baking' } });
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Save' })));
  expect(field).toHaveProperty('value', 'Baking');
  for (const text of ['Baking', 'Eating']) act(() => stored.set(text));
  expect(field).toHaveProperty('value', 'Eating');
});

test('somebody is there as the open community says, whatever was so when the person looked into another one', () => {
  const { shell } = renderInShell(<ProfileCard member={ada} details={{}} />);
  const communities = shell.use(communityStore);
  act(() => {
    communities.addCommunity(sampleCommunity({ id: 'closed', members: [{ ...ada, status: 'offline' }] }));
    communities.addCommunity(sampleCommunity({ id: 'open', members: [{ ...ada, status: 'dnd' }] }));
    communities.openCommunity('open');
    communities.patchCommunity('open', { description: 'News' });
  });
  screen.getByLabelText('ada: Do not disturb');
});

test('moderators send somebody away only where they see out of which community', async () => {
  const load = async () => () => null;
  const feature = {
    name: 'neighbours',
    provides: [provide<unknown>(moderationDialog, load)],
    shows: [view('communityHome', { load })],
  };
  const { shell } = renderInShell(<ProfileCard member={sampleMember('linus')} details={{}} />, [feature], 'ada');
  act(() => shell.use(communityStore).addCommunity(sampleCommunity()));
  expect(screen.queryByRole('button', { name: 'More actions' })).toBeNull();
  await act(() => shell.navigation.open({ view: 'communityHome', communityId: 'sky' }));
  fireEvent.click(screen.getByRole('button', { name: 'More actions' }));
  await screen.findByRole('menuitem', { name: 'Ban member' });
});
