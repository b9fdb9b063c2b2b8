import { screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { MemberModerationHost } from './MemberModerationHost.tsx';
import { type MemberRestriction, memberManagementService } from './memberManagementService.ts';

afterEach(() => void vi.restoreAllMocks());

const timeout: MemberRestriction = {
  ...{ type: 'timeout', userId: 'linus', displayName: 'Linus', reason: 'Too loud' },
  ...{ createdAt: '2026-01-01T10:00:00Z', expiresAt: '2026-01-01T11:00:00Z' },
};

test.each([
  ['linus', 'End this timeout?', 1],
  ['max', 'Time out this member', 0],
])('whoever times out %s reads: %s', async (userId, title, reasons) => {
  vi.spyOn(memberManagementService, 'listModerationStates').mockResolvedValue({ ok: true, data: [timeout] });
  const member = sampleMember(userId);
  renderInShell(
    <MemberModerationHost community={sampleCommunity()} member={member} action="timeout" onClose={vi.fn()} />,
  );
  await screen.findByRole('alertdialog', { name: title });
  expect(screen.queryAllByText(/Too loud/)).toHaveLength(reasons);
});
