import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice } from '#voice/session/voiceSnapshot.ts';
import { ownBroadcasts } from '../ownBroadcasts.ts';
import { goLiveDraft } from './goLiveDraft.ts';
import { useBroadcastStart } from './useBroadcastStart.ts';

function Start({ onAnswer }: { onAnswer?: (isLive: boolean) => void }) {
  const { start } = useBroadcastStart();
  const opened = { stream: { getVideoTracks: () => [{ readyState: 'live' }] } };
  const press = () => start({} as never, { label: 'Desk', opened } as never, () => {}).then(onAnswer);
  return <button type="button" onClick={() => void press()} />;
}

test('whoever switches their microphone off while a stream begins is muted once there is a room, and not told to join one', () => {
  const voice = createStore(idleVoice);
  const service = { setMuted: vi.fn(), leave: async () => {} };
  const waiting = { getBroadcastDestinations: () => new Promise(() => {}) };
  const provides = [
    standIn(voiceSession, { ...voice, service: service as never }),
    standIn(ownBroadcasts, waiting as never),
  ];
  const { shell } = renderInShell(<Start />, [{ name: 'voice', provides }]);
  fireEvent.click(screen.getByRole('button'));
  const switchOff = () => shell.use(goLiveDraft).update(draft => ({ ...draft, hasMicrophone: false }));
  switchOff();
  // They may still talk elsewhere, and go on there if nothing comes of the stream.
  voice.set({ ...idleVoice, status: 'connected', roomContext: { communityId: 'sky', channelId: 'hall' } });
  switchOff();
  expect(service.setMuted).not.toHaveBeenCalled();
  voice.set({ ...idleVoice, status: 'connecting' });
  switchOff();
  expect(service.setMuted).toHaveBeenCalledWith(true);
});

test('whoever closes the window while their stream begins isn’t live in the tray', async () => {
  let close = (_: 'hide') => {};
  const onAsked = (listener: typeof close) => {
    close = listener;
    return () => {};
  };
  vi.stubGlobal('zuvanDesktop', { closing: { wish: async () => {}, onAsked } });
  const rights = Promise.withResolvers();
  const sessions = {
    getBroadcastDestinations: () => rights.promise,
    startBroadcast: vi.fn(async () => failure('NETWORK')),
  };
  const onAnswer = vi.fn();
  renderInShell(<Start onAnswer={onAnswer} />, [
    { name: 'live', provides: [standIn(ownBroadcasts, sessions as never)] },
  ]);
  fireEvent.click(screen.getByRole('button'));
  close('hide');
  rights.resolve({ ok: true, data: { allowed: true, categoryAllowed: true } });
  await vi.waitFor(() => expect(onAnswer).toHaveBeenCalledWith(false));
  expect(sessions.startBroadcast).not.toHaveBeenCalled();
  vi.unstubAllGlobals();
});
