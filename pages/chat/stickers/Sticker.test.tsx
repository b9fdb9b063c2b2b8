import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { Sticker } from './Sticker.tsx';
import { stickerPackService } from './stickerPackService.ts';

test('a community’s sticker that a lost connection has kept away comes with it', async () => {
  const setNetwork = controlNetwork('offline');
  const ship = {
    id: 'ship',
    name: 'ship',
    title: 'Ship it',
    imageUrl: 'https://files.corvela.example/ship.png',
    moderationStatus: 'active' as const,
  };
  const find = vi.spyOn(stickerPackService, 'findSticker').mockResolvedValueOnce(undefined).mockResolvedValue(ship);
  renderInShell(<Sticker stickerId="ship" />);
  await waitFor(() => expect(find).toHaveBeenCalledOnce());
  expect(screen.queryByRole('img')).toBeNull();
  setNetwork({ state: 'online' });
  await screen.findByRole('img', { name: 'Ship it' });
  vi.restoreAllMocks();
});
