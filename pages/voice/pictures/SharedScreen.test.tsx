import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceMediaTrack } from '../session/voiceSnapshot.ts';
import { SharedScreen } from './SharedScreen.tsx';

const createShare = (streamId: string): VoiceMediaTrack => ({
  id: 'remote:ben:screen',
  participantIdentity: 'ben',
  participantName: 'Ben',
  isLocal: false,
  stream: { id: streamId } as MediaStream,
});
const share = createStore(createShare('before'));
const Screen = () => <SharedScreen share={useStoreValue(share)} />;

test('a screen goes on when it comes by a new connection', () => {
  const service = {
    attachScreenShareVideo(_id: string, video: HTMLVideoElement) {
      video.srcObject = share.getSnapshot().stream;
    },
  } as never;
  const session = { ...createStore(idleVoice), service, open: () => Promise.reject(), start: () => async () => {} };
  renderInShell(<Screen />, [{ name: 'room', provides: [provide(voiceSession, session)] }]);
  act(() => share.set(createShare('now')));
  expect(screen.getByLabelText<HTMLVideoElement>('Ben').srcObject).toEqual({ id: 'now' });
});
