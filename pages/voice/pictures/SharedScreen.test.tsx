import { act, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceMediaTrack, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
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

function renderScreen(snapshot: VoiceSessionSnapshot) {
  const service = {
    attachScreenShareVideo(_id: string, video: HTMLVideoElement) {
      video.srcObject = share.getSnapshot().stream;
    },
  } as never;
  const session = { ...createStore(snapshot), service, open: () => Promise.reject(), start: () => async () => {} };
  renderInShell(<Screen />, [{ name: 'room', provides: [provide(voiceSession, session)] }]);
}

test('a screen goes on when it comes by a new connection', () => {
  renderScreen(idleVoice);
  act(() => share.set(createShare('now')));
  expect(screen.getByLabelText<HTMLVideoElement>('Ben').srcObject).toEqual({ id: 'now' });
});

test.each([true, false])('in full screen, whoever shares is offered a camera only where they may use it: %s', may => {
  Object.defineProperty(document, 'fullscreenElement', { value: document.body, configurable: true });
  onTestFinished(() => void Reflect.deleteProperty(document, 'fullscreenElement'));
  share.set({ ...createShare('own'), isLocal: true });
  renderScreen({ ...idleVoice, canUseCamera: may });
  expect(screen.queryAllByRole('button', { name: 'Turn camera on' })).toHaveLength(may ? 1 : 0);
});
