import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { type CommunityReader, communityReader } from '#communities/joined/communityServices.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { useVisibleMentions } from './useVisibleMentions.ts';

const withChannels = (...ids: string[]): WorkspaceCommunity =>
  sampleCommunity({ categories: [{ id: 'talk', name: 'Talk', channels: ids.map(id => sampleChannel(id)) }] });
const item = (channelId: string, authorId = 'ada', communityId = 'sky') => ({ authorId, communityId, channelId });

test('mentions show until their reader may no longer look there, also while that is asked again', async () => {
  let tellChange = () => {};
  const loadFeedChannelContext = vi.fn<CommunityReader['loadFeedChannelContext']>(async () => ({
    ok: true,
    communities: [withChannels('stars', 'moon')],
  }));
  const blocked = createStore<readonly string[]>([]);
  const reader: CommunityReader = {
    ...communityReader.absent,
    loadFeedChannelContext,
    watchFeedChannelContext(_, onChange) {
      tellChange = () => onChange(['sky']);
      return () => {};
    },
  };
  const provides = [provide(communityReader, reader), provide(blockedUserIds, blocked)];
  const shell = createShell({ userId: 'linus', features: [{ name: 'neighbours', provides }], report: vi.fn() });
  shell.start();
  const wrapper = ({ children }: { children: ReactNode }) => <ShellProvider shell={shell}>{children}</ShellProvider>;
  const items = [item('stars'), item('moon', 'grace'), item('vault'), item('stars', 'ada', 'elsewhere')];
  const { result, unmount } = renderHook(() => useVisibleMentions(items), { wrapper });
  const shown = () => result.current.items.map(one => one.channelId);
  expect(shown()).toHaveLength(4);
  await waitFor(() => expect(shown()).toEqual(['stars', 'moon']));
  act(() => blocked.set(['grace']));
  expect(shown()).toEqual(['stars']);
  act(() => blocked.set([]));

  const later = Promise.withResolvers<Awaited<ReturnType<CommunityReader['loadFeedChannelContext']>>>();
  loadFeedChannelContext.mockReturnValueOnce(later.promise);
  act(tellChange);
  expect(shown()).toEqual(['stars', 'moon']);
  await act(async () => later.resolve({ ok: true, communities: [withChannels('moon')] }));
  expect(shown()).toEqual(['moon']);

  loadFeedChannelContext.mockResolvedValueOnce({ ok: false });
  await act(async () => tellChange());
  expect(shown()).toEqual(['moon']);
  unmount();
  await shell.stop();
});
