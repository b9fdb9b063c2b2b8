import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityReader } from '#communities/joined/communityServices.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleFeedItem } from '../items/sampleFeedItem.ts';
import { visibleMentionContexts } from '../items/visibleMentionContexts.ts';
import { SharePost } from './SharePost.tsx';

const closed = { seenBy: { 'sky-member-role': false, 'sky-moderator-role': true } };
const among = { communityId: 'sky', channelId: 'stars' };

test.each([
  ['an open channel goes anywhere', {}, { ownRights: {} }, undefined],
  ['one that is closed to members stays there', closed, undefined, among],
  ['one that turns out to be closed stays there', {}, closed, among],
  ['one of which nobody says who sees it stays there', {}, undefined, among],
])('unless somebody chooses otherwise, a quote from %s', async (_, known, told, meantFor) => {
  const reader = { ...communityReader.absent, loadChannelRules: async () => told };
  const provides = [provide(communityReader, reader)];
  const { shell } = renderInShell(<SharePost item={sampleFeedItem(1)} />, [{ name: 'around', provides }]);
  const categories = [{ id: 'talk', name: 'Talk', channels: [sampleChannel('stars', known)] }];
  const hasUnknownRules = known !== closed;
  act(() => {
    const community = sampleCommunity({ categories, hasUnknownRules, structureStatus: 'ready' });
    shell.use(communityStore).addCommunity(community);
    shell.use(visibleMentionContexts).setScope(['sky']);
  });
  fireEvent.click(screen.getByRole('button', { name: 'Share' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: /^Quote and share/ }));
  await waitFor(() => expect(shell.dialogs.getSnapshot()).toMatchObject([{ props: { about: { id: 'm1' } } }]));
  expect(shell.dialogs.getSnapshot()[0]!.props).toHaveProperty('about.meantFor', meantFor);
});

test.each<[string, (shell: Shell) => unknown]>([
  ['goes elsewhere', shell => shell.navigation.open('discovery')],
  ['writes something else', () => document.body.appendChild(document.createElement('textarea')).focus()],
])('no dialog comes over the text of whoever %s before it is known who reads the quote', async (_, goOn) => {
  const told = Promise.withResolvers<undefined>();
  const reader = { ...communityReader.absent, loadChannelRules: () => told.promise };
  const provides = [provide(communityReader, reader)];
  const { shell } = renderInShell(<SharePost item={sampleFeedItem(1)} />, [{ name: 'around', provides }]);
  const categories = [{ id: 'talk', name: 'Talk', channels: [sampleChannel('stars')] }];
  act(() => {
    shell
      .use(communityStore)
      .addCommunity(sampleCommunity({ categories, hasUnknownRules: true, structureStatus: 'ready' }));
    shell.use(visibleMentionContexts).setScope(['sky']);
  });
  fireEvent.click(screen.getByRole('button', { name: 'Share' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: /^Quote and share/ }));
  await act(async () => goOn(shell));
  await act(async () => told.resolve(undefined));
  expect(shell.dialogs.getSnapshot()).toEqual([]);
});
