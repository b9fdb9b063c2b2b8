import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { defaultCommunityTypeSettings } from '#communities/records/communityTypeSettings.ts';
import { createFirstRoles } from '#communities/rules/firstRoles.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { RadioCommunityHost } from './RadioCommunityHost.tsx';

openSmallWorld({ signedIn: 'ben' });

/** Ada owns the station, Alan is a host, Linus listens, Mary is no member. */
async function visit(userId: string, changes: object): Promise<void> {
  const station = sampleCommunity({
    id: crypto.randomUUID(),
    kind: 'radio',
    roles: createFirstRoles('sky', 'radio'),
    members: [sampleMember('ada', 'owner'), sampleMember('alan', 'radio-host'), sampleMember('linus')],
    typeSettings: { ...defaultCommunityTypeSettings('radio'), ...changes },
  });
  const { shell } = renderInShell(<RadioCommunityHost />, [], userId);
  act(() => {
    shell.use(communityStore).addCommunity(station);
    shell.use(communityStore).selection.switchCommunity(station.id);
  });
  await screen.findByText('No live broadcast');
}

test.each([
  ['mary', 'public', true],
  ['mary', 'members', false],
  ['linus', 'members', true],
])('%s finds a schedule for %s: %s', async (userId, scheduleVisibility, isShown) => {
  await visit(userId, { scheduleVisibility });
  expect(screen.queryByRole('button', { name: 'Schedule' }) !== null).toBe(isShown);
});

test.each([
  ['alan', 'host', true],
  ['alan', 'owner', false],
  ['ada', 'owner', true],
  ['linus', 'host', false],
])('%s plans broadcasts where that is for every %s: %s', async (userId, defaultHostRole, isOffered) => {
  await visit(userId, { defaultHostRole });
  expect(screen.queryByRole('button', { name: 'New broadcast' }) !== null).toBe(isOffered);
});
