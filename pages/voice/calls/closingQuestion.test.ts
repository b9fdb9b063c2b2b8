import { afterAll, expect, test, vi } from 'vitest';
import type { Closing } from '#contract/exchanges/windowExchanges.ts';
import { createStore } from '#core/state/store.ts';
import type { ConfirmationProps } from '#shell/notices/askToConfirm.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { closingQuestion } from './closingQuestion.ts';
import { ownCall } from './ownCall.ts';

afterAll(() => vi.unstubAllGlobals());

function talk() {
  let ask = async (_: Closing) => {};
  const wish = vi.fn(async () => {});
  const onAsked = (listener: typeof ask) => {
    ask = listener;
    return () => {};
  };
  vi.stubGlobal('window', { zuvanDesktop: { closing: { wish, onAsked } } });
  const roomContext = { communityId: '', channelId: '' };
  const voice = createStore<VoiceSessionSnapshot>({ ...idleVoice, status: 'connected', roomContext });
  const hangUp = vi.fn(async () => voice.set(idleVoice));
  const stopScreenShare = vi.fn();
  const setCameraEnabled = vi.fn();
  const session = { ...voice, service: { stopScreenShare, setCameraEnabled } as never };
  const provides = [standIn(voiceSession, session), standIn(ownCall, { ...createStore(undefined), leave: hangUp })];
  const features = [{ name: 'voice', keeps: [closingQuestion], provides }];
  const shell = createShell({ features, userId: 'ada', report: vi.fn() });
  shell.start();
  const confirm = () => (shell.dialogs.getSnapshot()[0]!.props as ConfirmationProps).onConfirm();
  const close = (closing: Closing) => ask(closing);
  return { shell, voice, hangUp, stopScreenShare, setCameraEnabled, wish, confirm, close };
}

test('whoever quits during a call is asked, and has hung up before the window is gone', async () => {
  const { shell, hangUp, wish, confirm, close } = talk();
  await close('hide');
  expect(hangUp).not.toHaveBeenCalled();
  const closing = close('end');
  await vi.waitFor(() => expect(shell.dialogs.getSnapshot()).toHaveLength(1));
  wish.mockClear();
  confirm();
  await closing;
  expect(hangUp).toHaveBeenCalledOnce();
  expect(wish).toHaveBeenCalledWith('close');
});

test('whoever closes the window to the tray while the others see their screen is asked, and talks on without it', async () => {
  const { shell, voice, hangUp, stopScreenShare, confirm, close } = talk();
  // One may be on its way.
  await close('hide');
  expect(stopScreenShare).toHaveBeenCalledOnce();
  voice.update(last => ({ ...last, screenSharing: true }));
  const closing = close('hide');
  await vi.waitFor(() => expect(shell.dialogs.getSnapshot()).toHaveLength(1));
  confirm();
  await closing;
  expect(stopScreenShare).toHaveBeenCalledTimes(2);
  expect(hangUp).not.toHaveBeenCalled();
  await shell.stop();
});

test('whoever closes the window to the tray is no longer seen, but for those who go on in a small window', async () => {
  const { shell, setCameraEnabled, close } = talk();
  await close('giveWay');
  expect(setCameraEnabled).not.toHaveBeenCalled();
  await close('hide');
  expect(setCameraEnabled).toHaveBeenCalledExactlyOnceWith(false);
  await shell.stop();
});

test('whoever signs out during a call has hung up, and whoever is in none is done at once', async () => {
  const { shell, hangUp } = talk();
  await shell.stop();
  expect(hangUp).toHaveBeenCalledOnce();
  shell.start();
  await shell.stop();
  expect(hangUp).toHaveBeenCalledOnce();
});
