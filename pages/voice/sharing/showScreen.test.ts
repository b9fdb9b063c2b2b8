import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { add } from '#shell/kernel/slot.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { roomScreens } from '../rooms/roomScreens.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { showScreen } from './showScreen.ts';

test('where one screen has its place, nobody shows another, and who holds it goes on to the next without asking', async () => {
  const voice = createStore(idleVoice);
  const succeed = async () => ({ ok: true, data: idleVoice }) as const;
  const service = { startScreenShare: vi.fn(succeed), replaceScreenShareSource: vi.fn(succeed), leave: succeed };
  const share = vi.fn(async () => failure('MEETING_SCREEN_TAKEN'));
  const feature = {
    name: 'room',
    provides: [standIn(voiceSession, { ...voice, service: service as never })],
    adds: [add(roomScreens, 1, { place: 'events', isOpen: () => true, share })],
  };
  const show = createShell({ userId: 'ada', features: [feature], report: vi.fn() }).use(showScreen);
  expect(await show(['screen:1', 'auto', 'Desk'])).toMatchObject({ ok: false });
  expect(service.startScreenShare).not.toHaveBeenCalled();
  voice.set({ ...idleVoice, screenSharing: true });
  expect(await show(['screen:2', 'auto', 'Desk'])).toMatchObject({ ok: true });
  expect(share).toHaveBeenCalledOnce();
});
