import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { currentAccount } from '#account/session/currentAccount.ts';
import type { AuthSession } from '#core/backend/authSession.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityRoster } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunityDangerZoneSection } from './CommunityDangerZoneSection.tsx';
import { TransferDialog } from './danger/TransferDialog.tsx';

const sky = sampleCommunity({ structureStatus: 'ready', memberRosterCoverage: 'partial' });

function Sky() {
  const community = useShellValue(
    shell => shell.use(communityStore),
    all => all.find(({ id }) => id === 'sky'),
  );
  return (
    community && (
      <CommunityDangerZoneSection
        {...({ community, access: getCommunityAccess('ada', community) } as ManagementSectionProps)}
      />
    )
  );
}

test('an owner finds somebody to hand a community to that they haven’t opened yet', async () => {
  const stored = { communityId: 'sky', joinedAt: '', avatarUrl: null, status: null };
  const data = sky.members.map(one => ({ ...one, ...stored, id: crypto.randomUUID(), roleIds: [one.roleId] }));
  const roster = { ...communityRoster.absent, listMembers: async () => ({ ok: true as const, data }) };
  const features = [{ name: 'roster', provides: [provide(communityRoster, roster)], keeps: [communityStore] }];
  const { shell } = renderInShell(<Sky />, features, 'ada');
  shell.use(communityStore).addCommunity({ ...sky, members: sky.members.slice(0, 1) });
  const transfer = await screen.findByRole('button', { name: 'Transfer ownership' });
  expect(screen.queryByText(/nobody else here/)).toBeNull();
  await waitFor(() => expect(transfer).toHaveProperty('disabled', false));
  shell.stop();
});

test.each([
  ['google', /^No password yet\? First set one with “Forgot password”/],
  ['email', /big step/],
])('who signs in by %s reads of their password what concerns them', (method, words) => {
  const session = { user: { signInMethods: [method] } } as unknown as AuthSession;
  const account = vi.spyOn(currentAccount, 'getSnapshot').mockReturnValue({ status: 'signedIn', session });
  renderInShell(<TransferDialog community={sky} candidates={sky.members} onClose={vi.fn()} />);
  expect(screen.getByText(words)).toBeTruthy();
  account.mockRestore();
});
