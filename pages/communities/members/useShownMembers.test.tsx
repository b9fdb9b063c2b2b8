import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type NetworkStatusSnapshot, networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { useShownMembers } from './useShownMembers.ts';

const nameless = sampleCommunity().members.map(member => ({ ...member, displayName: '' }));
const Members = () =>
  useShownMembers(nameless)
    .map(member => `${member.displayName || '?'} ${member.status}`)
    .join(', ');

test('people read their own name before the others have one, and see nobody there without a connection', () => {
  const network = createStore({
    ...networkStatusService.getSnapshot(),
    product: 'ONLINE' as NetworkStatusSnapshot['product'],
  });
  vi.spyOn(networkStatusService, 'getSnapshot').mockImplementation(network.getSnapshot);
  vi.spyOn(networkStatusService, 'subscribe').mockImplementation(network.subscribe);
  const profile = createStore({ displayName: 'Linus', statusText: '' });
  const provides = [provide(ownProfileStore, { ...profile, start: () => () => {} })];
  renderInShell(<Members />, [{ name: 'people', provides }], 'linus');
  expect(screen.getByText('? online, ? online, Linus online')).toBeTruthy();
  act(() => network.update(known => ({ ...known, product: 'OFFLINE' })));
  expect(screen.getByText('? offline, ? offline, Linus offline')).toBeTruthy();
  vi.restoreAllMocks();
});
