import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { profileScreenService } from '../../profileScreenService.ts';
import { Connections } from './Connections.tsx';

test('nobody can follow themselves among the people around somebody else', async () => {
  const people = ['linus', 'grace'].map(id => ({ userId: id, username: id, displayName: id, isFollowed: false }));
  vi.spyOn(profileScreenService, 'listConnections').mockResolvedValue({ ok: true, data: people });
  const around = { userId: 'ada', kind: 'followers', isOwn: false, onChanged() {}, onClose() {} } as const;
  renderInShell(<Connections {...around} />, [], 'linus');
  await screen.findByText('grace');
  expect(screen.getAllByRole('button', { name: 'Follow' })).toHaveLength(1);
});
