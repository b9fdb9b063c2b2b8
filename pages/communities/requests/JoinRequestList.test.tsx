import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { JoinRequestList } from './JoinRequestList.tsx';
import { joinRequestService } from './joinRequestService.ts';
import { useJoinRequests } from './useJoinRequests.ts';

const List = () => <JoinRequestList communityId="sky" requests={useJoinRequests('sky')} onLeave={vi.fn()} />;

afterEach(() => vi.restoreAllMocks());

test('whoever was answered is gone from the list at once, however long it takes to read it again', async () => {
  const ask = (name: string) => ({
    userId: name,
    displayName: name,
    username: name,
    avatarUrl: null,
    createdAt: '2026-01-01',
  });
  vi.spyOn(joinRequestService, 'subscribe').mockReturnValue(vi.fn());
  vi.spyOn(joinRequestService, 'answer').mockResolvedValue({ ok: true, data: undefined });
  vi.spyOn(joinRequestService, 'list')
    .mockReturnValue(new Promise(() => {}))
    .mockResolvedValueOnce({ ok: true, data: [ask('Cem'), ask('Lena')] });
  renderInShell(<List />);
  const [decline] = await screen.findAllByRole('button', { name: 'Decline' });
  fireEvent.click(decline!);
  await waitFor(() => expect(screen.queryByText('Cem')).toBeNull());
  expect(screen.getByText('Lena')).toBeTruthy();
});
