import { act, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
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

function renderScreen(snapshot: VoiceSessionSnapshot, locale: 'de' | 'en' = 'en') {
  const service = {
    attachScreenShareVideo(_id: string, video: HTMLVideoElement) {
      video.srcObject = share.getSnapshot().stream;
    },
  } as never;
  const session = { ...createStore(snapshot), service, open: () => Promise.reject(), start: () => async () => {} };
  const content = (
    <I18nProvider locale={locale}>
      <Screen />
    </I18nProvider>
  );
  renderInShell(content, [{ name: 'room', provides: [provide(voiceSession, session)] }]);
}

test('a screen goes on when it comes by a new connection', () => {
  renderScreen(idleVoice);
  act(() => share.set(createShare('now')));
  expect(screen.getByLabelText<HTMLVideoElement>('Ben').srcObject).toEqual({ id: 'now' });
});

test('whoever shares reads which display it is in their own language', async () => {
  await bringLanguage('de');
  share.set({ ...createShare('own'), isLocal: true, sourceLabel: 'Display 1 (1920×1080) · Primary' });
  renderScreen(idleVoice, 'de');
  screen.getByText(/Bildschirm 1 \(1920×1080\) · Hauptbildschirm/);
});

test.each([true, false])('in full screen, whoever shares is offered a camera only where they may use it: %s', may => {
  Object.defineProperty(document, 'fullscreenElement', { value: document.body, configurable: true });
  onTestFinished(() => void Reflect.deleteProperty(document, 'fullscreenElement'));
  share.set({ ...createShare('own'), isLocal: true });
  renderScreen({ ...idleVoice, canUseCamera: may });
  expect(screen.queryAllByRole('button', { name: 'Turn camera on' })).toHaveLength(may ? 1 : 0);
});
