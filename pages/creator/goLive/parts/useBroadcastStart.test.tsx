import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice } from '#voice/session/voiceSnapshot.ts';
import { ownBroadcasts } from '../ownBroadcasts.ts';
import { goLiveDraft } from './goLiveDraft.ts';
import { useBroadcastStart } from './useBroadcastStart.ts';

function Start() {
  const { start } = useBroadcastStart();
  return <button type="button" onClick={() => void start({} as never, { label: 'Desk' } as never, () => {})} />;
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
