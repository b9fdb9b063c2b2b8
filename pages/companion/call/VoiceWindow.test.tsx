import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { lend } from '../lending/lend.ts';
import { lendAs } from '../lending/loan.ts';
import { runningRoom } from './runningRoom.ts';
import { VoiceWindow } from './VoiceWindow.tsx';

afterEach(() => {
  Reflect.deleteProperty(window, 'zuvanDesktop');
});

test('whoever turns their camera on goes on in the window that shows pictures', async () => {
  const steps: string[] = [];
  const companion = {
    openWindow: async ({ type }: { type: string }) => void steps.push(type),
    closeCurrent: async () => void steps.push('closed'),
    getPreferences: async () => ({}),
    onSync: () => () => {},
  };
  Object.assign(window, { zuvanDesktop: { companion } });
  const room = createStore({ id: 'quay', isCall: true, name: 'Mira', people: [], pictures: [], canUseCamera: true });
  const control = () => void steps.push('camera');
  const adds = [lendAs(runningRoom, async () => () => ({ ...room, actions: { control } }) as never)];
  const stopLending = lend(createShell({ features: [{ name: 'calls', adds }], userId: 'elif', report: vi.fn() }));
  const { unmount } = render(
    <I18nProvider locale="en">
      <VoiceWindow userId="elif" features={[]} openPlace={async () => {}} />
    </I18nProvider>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Turn camera on' }));
  // The main window, which has the camera, hears of it a moment later.
  await expect.poll(() => steps).toEqual(['video', 'closed', 'camera']);
  unmount();
  stopLending();
});
