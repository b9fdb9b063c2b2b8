import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { JoinRequestList } from './JoinRequestList.tsx';
import { joinRequestService } from './joinRequestService.ts';
import { useJoinRequests } from './useJoinRequests.ts';

const openInvite = vi.fn();
const List = () => (
  <JoinRequestList
    communityId="sky"
    requests={useJoinRequests('sky')}
    isByRequest
    onLeave={vi.fn()}
    openInvite={openInvite}
  />
);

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

test.each([
  ['isn’t offered', 'NOT_OFFERED', 'Invite people'],
  ['couldn’t be read', 'JOIN_REQUESTS_FAILED', 'Retry'],
])('a list that %s never looks as if nobody waited', async (_, code, wayOn) => {
  vi.spyOn(joinRequestService, 'subscribe').mockReturnValue(vi.fn());
  vi.spyOn(joinRequestService, 'list').mockResolvedValue(failure(code, ''));
  renderInShell(<List />);
  await screen.findByRole('button', { name: wayOn });
});
