import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { moderateVoice } from '#communities/menus/menuServices.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { view } from '#shell/navigation/view.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { usePersonMenu } from './usePersonMenu.tsx';

function Person() {
  const { openMenu, popover } = usePersonMenu({ identity: 'linus', name: 'linus' });
  return (
    <>
      <button type="button" aria-label="Options" onClick={openMenu} />
      {popover}
    </>
  );
}

test('who owns a community looks after its rooms, and not after the calls with their friends', async () => {
  const provides = [provide(moderateVoice, vi.fn<() => void>())];
  const shows = [view('directMessages', { load: async () => () => null })];
  const { shell } = renderInShell(<Person />, [{ name: 'rooms', keeps: [communityStore], provides, shows }], 'ada');
  act(() => shell.use(communityStore).addCommunity(sampleCommunity()));
  const open = vi.spyOn(shell.overlays, 'openContextMenu');
  const offersRemoval = () => {
    fireEvent.click(screen.getByRole('button', { name: 'Options' }));
    return open.mock.lastCall?.[2].some(item => item !== 'line' && item.label === 'Remove linus from the room');
  };
  expect(offersRemoval()).toBe(true);
  await act(() => shell.navigation.open('directMessages'));
  expect(offersRemoval()).toBe(false);
  await shell.stop();
});

test('whoever has been in no room yet can already choose how loud they hear somebody', async () => {
  const service = { getRemoteParticipantVolume: () => 1 } as never;
  const session = {
    ...createStore(idleVoice),
    service: undefined,
    start: () => () => undefined,
    open: async () => Object.assign(session, { service }).service,
  };
  const feature = { name: 'rooms', keeps: [communityStore], provides: [provide(voiceSession, session)] };
  const { shell } = renderInShell(<Person />, [feature], 'ada');
  const open = vi.spyOn(shell.overlays, 'openContextMenu');
  fireEvent.click(screen.getByRole('button', { name: 'Options' }));
  const volume = open.mock.lastCall?.[2].find(item => item !== 'line' && item.icon === 'voice');
  await act(async () => (volume as { onSelect(): void }).onSelect());
  screen.getByRole('slider');
  await shell.stop();
});
