import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { useOwnMembership } from './useOwnMembership.ts';

const nameless = sampleCommunity().members.map(member => ({ ...member, displayName: '' }));
const Names = () =>
  useOwnMembership(nameless)
    .map(member => member.displayName || '?')
    .join(' ');

test('people read their own name before the others have one', () => {
  const profile = createStore({ displayName: 'Linus' });
  const provides = [provide(ownProfileStore, { ...profile, start: () => () => {} })];
  renderInShell(<Names />, [{ name: 'people', provides }], 'linus');
  expect(screen.getByText('? ? Linus')).toBeTruthy();
});
