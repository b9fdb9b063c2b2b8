import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { noDetails, type SafetyReport } from '../../reports/safetyReport.ts';
import { WaitingList } from './WaitingList.tsx';

const report: SafetyReport = {
  id: 'first',
  communityId: 'sky',
  targetType: 'user',
  targetId: 'linus',
  isPrivate: false,
  reason: 'harassment',
  description: noDetails,
  status: 'open',
  createdAt: '2026-03-01T10:00:00Z',
};

test('of a report without details moderators read the reason', () => {
  renderInShell(
    <WaitingList reports={[report]} requests={[]} isKnown onOpenReports={vi.fn()} onOpenRequests={vi.fn()} />,
  );
  expect(screen.getByRole('button').textContent).toBe('1 open reportHarassment');
});
