import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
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

test('people read their own name before the others have one, and see nobody there when the connection stays away', () => {
  vi.useFakeTimers();
  const become = controlNetwork();
  const profile = createStore({ displayName: 'Linus', statusText: '' });
  const provides = [provide(ownProfileStore, { ...profile, start: () => () => {} })];
  renderInShell(<Members />, [{ name: 'people', provides }], 'linus');
  expect(screen.getByText('? online, ? online, Linus online')).toBeTruthy();
  for (const [pause, offlineSince] of [
    [5_000, Date.now()],
    [60_000, null],
    [5_000, Date.now() + 65_000],
  ] as const) {
    become({ offlineSince });
    act(() => vi.advanceTimersByTime(pause));
    expect(screen.getByText('? online, ? online, Linus online')).toBeTruthy();
  }
  act(() => vi.advanceTimersByTime(15_000));
  expect(screen.getByText('? offline, ? offline, Linus offline')).toBeTruthy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});
