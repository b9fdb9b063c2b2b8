import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { lend } from '../lending/lend.ts';
import { lendAs } from '../lending/loan.ts';
import { runningRoom } from './runningRoom.ts';
import { VideoWindow } from './VideoWindow.tsx';
import { VoiceWindow } from './VoiceWindow.tsx';

afterEach(() => {
  Reflect.deleteProperty(window, 'zuvanDesktop');
  vi.unstubAllGlobals();
});

/** A connection that is ready at once and brings nothing. */
class Connection {
  iceGatheringState = 'complete';
  signalingState = 'closed';
  localDescription = { sdp: '' };
  addTransceiver = () => ({ receiver: {} });
  setLocalDescription = async () => {};
  close = () => {};
}

test('a camera that comes on later is seen, and whoever turns on theirs goes on in the window with more room', async () => {
  const steps: string[] = [];
  const companion = {
    openWindow: async ({ type }: { type: string }) => void steps.push(type),
    closeCurrent: async () => void steps.push('closed'),
    getPreferences: async () => ({}),
    onSync: () => () => {},
  };
  Object.assign(window, { zuvanDesktop: { companion } });
  vi.stubGlobal('RTCPeerConnection', Connection);
  const mira = { userId: 'mira', displayName: 'Mira' };
  const call = {
    id: 'quay',
    isCall: true,
    name: 'Mira',
    people: [mira],
    canUseCamera: true,
    isRecorded: false,
    watching: 0,
    pictures: [] as object[],
  };
  const room = createStore(call);
  const control = () => void steps.push('camera');
  const passPictures = async (ids: string[]) => {
    steps.push(...ids);
    return failure('NOT_FOUND');
  };
  const adds = [lendAs(runningRoom, async () => () => ({ ...room, actions: { control, passPictures } }) as never)];
  const stopLending = lend(createShell({ features: [{ name: 'calls', adds }], userId: 'elif', report: vi.fn() }));
  const { unmount } = render(
    <I18nProvider locale="en">
      <VoiceWindow userId="elif" features={[]} openPlace={async () => {}} />
    </I18nProvider>,
  );
  const camera = await screen.findByRole('button', { name: 'Turn camera on' });
  room.set({ ...call, isRecorded: true, watching: 1, pictures: [{ id: 'mira:camera', userId: 'mira' }] });
  await screen.findByText('Being recorded');
  screen.getByText('1 watching');
  await expect.poll(() => steps).toEqual(['mira:camera']);
  steps.length = 0;
  fireEvent.click(camera);
  // The main window, which has the camera, hears of it a moment later.
  await expect.poll(() => steps).toEqual(['video', 'closed', 'camera']);
  unmount();
  stopLending();
});

test('whoever is about to show a screen to one room reads who else can watch it, and shows it to no other', async () => {
  Object.assign(window, { zuvanDesktop: { companion: { onSync: () => () => {}, getPreferences: async () => ({}) } } });
  const quay = { id: 'quay', name: 'Quay', isStreamed: true, people: [], pictures: [], canShare: true };
  const room = createStore(quay);
  const adds = [lendAs(runningRoom, async () => () => ({ ...room, actions: {} }) as never)];
  const stopLending = lend(createShell({ features: [{ name: 'calls', adds }], userId: 'elif', report: vi.fn() }));
  const { unmount } = render(
    <I18nProvider locale="en">
      <VideoWindow userId="elif" features={[]} openPlace={async () => {}} />
    </I18nProvider>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Share screen' }));
  await screen.findByText(/^Everybody who can enter Quay can see your screen/);
  room.set({ ...quay, id: 'pier', name: 'Pier' });
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  unmount();
  stopLending();
});
