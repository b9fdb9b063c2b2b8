import { act, fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';
import { sampleCommunity, sampleMember } from '../../rules/sampleCommunity.ts';
import { memberManagementService } from '../memberManagementService.ts';
import { ModeratedMembers } from './ModeratedMembers.tsx';

openSmallWorld({ signedIn: 'ada' });

const { ada, ben, dora } = smallPeople;
const community = sampleCommunity({
  id: small.community,
  ownerId: ada.id,
  members: [
    { ...sampleMember('Ada', 'owner'), userId: ada.id },
    { ...sampleMember('Dora'), userId: dora.id },
    { ...sampleMember('Ben'), userId: ben.id },
  ],
});

test('members stay where they are while somebody is timed out and it is ended', async () => {
  renderInShell(
    <ScrollArea>
      <ModeratedMembers community={community} access={getCommunityAccess(ada.id, community)} />
    </ScrollArea>,
    [],
    ada.id,
  );
  const names = () => screen.getAllByRole('listitem').map(row => row.textContent?.match(/Ada|Ben|Dora/)?.[0]);
  const decide = async (action: string, confirm: string) => {
    fireEvent.click(await screen.findByRole('button', { name: `${action}: Ben` }));
    fireEvent.change(await screen.findByRole('textbox', { name: /^Reason/ }), { target: { value: 'Too loud' } });
    fireEvent.click(screen.getByRole('button', { name: confirm }));
  };
  await decide('Time out', 'Start timeout');
  await screen.findByText(/^@\w+ · Timed out until/);
  await screen.findByRole('button', { name: 'End timeout: Ben' });
  expect(names()).toEqual(['Ada', 'Dora', 'Ben']);
  await decide('End timeout', 'End timeout');
  await screen.findByRole('button', { name: 'Time out: Ben' });
  expect(names()).toEqual(['Ada', 'Dora', 'Ben']);
});

test.each([
  [ada.id, 1],
  [ben.id, 0],
])('whoever is timed out can be banned as well, and lifts nothing themselves', async (userId, buttons) => {
  const timeout = { type: 'timeout', userId: ben.id, displayName: 'Ben', reason: 'Too loud' } as const;
  const states = [{ ...timeout, expiresAt: '2099-01-01T00:00:00Z', createdAt: '2026-01-01T00:00:00Z' }];
  vi.spyOn(memberManagementService, 'listModerationStates').mockResolvedValue({ ok: true, data: states });
  const led = { ...community, members: [{ ...sampleMember('Ben', 'admin'), userId: ben.id }] };
  renderInShell(
    <ScrollArea>
      <ModeratedMembers community={led} access={getCommunityAccess(userId, led)} />
    </ScrollArea>,
    [],
    userId,
  );
  await screen.findByText(/^@\w+ · Timed out until/);
  for (const name of ['End timeout: Ben', 'Ban: Ben']) {
    expect(screen.queryAllByRole('button', { name })).toHaveLength(buttons);
  }
});

test('a time-out that ends by itself isn’t there any more', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  const expiresAt = new Date(Date.now() + 60_000).toISOString();
  const timeout = { type: 'timeout', userId: ben.id, displayName: 'Ben', reason: 'Too loud', expiresAt } as const;
  vi.spyOn(memberManagementService, 'listModerationStates').mockResolvedValue({
    ok: true,
    data: [{ ...timeout, createdAt: '2026-01-01T00:00:00Z' }],
  });
  renderInShell(
    <ScrollArea>
      <ModeratedMembers community={community} access={getCommunityAccess(ada.id, community)} />
    </ScrollArea>,
    [],
    ada.id,
  );
  await screen.findByRole('button', { name: 'End timeout: Ben' });
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  screen.getByRole('button', { name: 'Time out: Ben' });
});

test('somebody who was timed out and then banned is one person', async () => {
  const timeout = { type: 'timeout', userId: ben.id, displayName: 'Ben', reason: 'Too loud' } as const;
  const since = { createdAt: '2026-01-01T00:00:00Z' };
  const states = [
    { ...timeout, ...since, expiresAt: '2099-01-01T00:00:00Z' },
    { ...timeout, ...since, type: 'ban', expiresAt: null } as const,
  ];
  vi.spyOn(memberManagementService, 'listModerationStates').mockResolvedValue({ ok: true, data: states });
  renderInShell(
    <ScrollArea>
      <ModeratedMembers community={{ ...community, members: [] }} access={getCommunityAccess(ada.id, community)} />
    </ScrollArea>,
    [],
    ada.id,
  );
  await screen.findByText('Bans and timeouts: 1');
  expect(screen.getAllByRole('listitem')).toHaveLength(1);
});

test('whom a colleague bans counts among the banned', async () => {
  const list = vi.spyOn(memberManagementService, 'listModerationStates').mockResolvedValue({ ok: true, data: [] });
  renderInShell(
    <ScrollArea>
      <ModeratedMembers community={community} access={getCommunityAccess(ada.id, community)} />
    </ScrollArea>,
    [],
    ada.id,
  );
  await screen.findByRole('button', { name: 'Ban: Ben' });
  const ban = { type: 'ban', userId: 'eve', displayName: 'Eve', reason: 'Sells fakes', expiresAt: null } as const;
  list.mockResolvedValue({ ok: true, data: [{ ...ban, createdAt: '2026-01-01T00:00:00Z' }] });
  fireEvent(document, new Event('visibilitychange'));
  await screen.findByText(/Bans and timeouts: 1/);
});
