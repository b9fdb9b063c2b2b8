import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ownLiveSessionService } from '#creator/goLive/ownLiveSessionService.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { GoLiveButton } from './GoLiveButton.tsx';

openSmallWorld({ signedIn: 'ada' });

test('whoever goes elsewhere while their rights are looked up stays there', async () => {
  const rights = Promise.withResolvers<Awaited<ReturnType<typeof ownLiveSessionService.getBroadcastDestinations>>>();
  vi.spyOn(ownLiveSessionService, 'getBroadcastDestinations').mockReturnValue(rights.promise);
  const { shell } = renderInShell(<GoLiveButton />);
  fireEvent.click(await screen.findByRole('button', { name: 'Go Live' }));
  await shell.navigation.open('friends');
  await act(async () => rights.resolve({ ok: true, data: { allowed: true, categoryAllowed: true } }));
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'friends' });
});
