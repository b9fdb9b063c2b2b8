import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { connectionsPage, profileScreenService } from '../../profileScreenService.ts';
import { FollowRequestsPanel } from './FollowRequestsPanel.tsx';

test('whoever has answered all requests at hand comes to those that still wait', async () => {
  const waiting = Array.from({ length: connectionsPage + 1 }, (_, at) => ({
    userId: `${at}`,
    username: `guest${at}`,
    displayName: `Guest ${at}`,
  }));
  vi.spyOn(profileScreenService, 'listPrivateFollowRequests').mockImplementation(async () => {
    return { ok: true, data: waiting.slice(0, connectionsPage) };
  });
  vi.spyOn(profileScreenService, 'respondPrivateFollowRequest').mockImplementation(async () => {
    waiting.shift();
    return { ok: true, data: undefined };
  });
  renderInShell(<FollowRequestsPanel onChanged={() => {}} />);
  await screen.findByText('Guest 0');
  for (let left = connectionsPage; left > 0; left -= 1) {
    fireEvent.click(screen.getAllByText('Let in')[0]!);
    await waitFor(() => expect(screen.queryAllByText('Let in')).toHaveLength(left - 1));
  }
  fireEvent.click(screen.getByRole('button', { name: 'Load more' }));
  await screen.findByText(`Guest ${connectionsPage}`);
});
