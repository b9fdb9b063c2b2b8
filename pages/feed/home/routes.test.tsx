import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { publicAddressService } from '#communities/addresses/publicAddressService.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { feature as links } from '#communities/opening/links.feature.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { NotFoundRouteSurface } from '#shell/surfaces/NotFoundRouteSurface.tsx';

afterEach(() => vi.restoreAllMocks());

test('an address that nobody could be asked about is tried again, not called unknown', async () => {
  const network = { ...networkStatusService.getSnapshot(), state: 'online', product: 'ONLINE' } as const;
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue(network);
  const resolve = vi.spyOn(publicAddressService, 'resolve').mockResolvedValue({ status: 'unreachable' });
  const place = { view: 'notFound', unreachable: { type: 'publicAddress', communitySlug: 'dark-sky' } } as const;
  const { shell } = renderInShell(<NotFoundRouteSurface {...place} />, [links], 'linus');
  expect(screen.queryByText('404')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(resolve).toHaveBeenCalledWith(place.unreachable));
  await waitFor(() => expect(shell.navigation.getSnapshot()).toMatchObject(place));
  act(() => shell.use(communityStore).addCommunity(sampleCommunity({ publicSlug: 'dark-sky' })));
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(() => expect(shell.navigation.getSnapshot().view).toBe('community'));
  await shell.stop();
});
