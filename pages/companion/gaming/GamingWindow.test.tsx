import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { runningRoom } from '../call/runningRoom.ts';
import { lend } from '../lending/lend.ts';
import { lendAs } from '../lending/loan.ts';
import { GamingWindow } from './GamingWindow.tsx';

afterEach(() => void Reflect.deleteProperty(window, 'zuvanDesktop'));

test('what somebody has begun to write to a room goes to no other, also when they have only just moved', async () => {
  let channelId = 'crew';
  const said: string[] = [];
  const companion = {
    getPreferences: async () => ({ showNotifications: true, gamingNotificationPolicy: 'room-messages' }),
    getGamingVoice: async () => ({ roomContext: { channelId } }),
    sendGamingRoomReply: async (text: string) => said.push(`${channelId}: ${text}`) > 0,
    onSync: () => () => {},
    onGamingRoomMessage: () => () => {},
  };
  Object.assign(window, { zuvanDesktop: { companion } });
  const crew = { id: 'crew', isCall: false, name: 'crew', people: [] };
  const room = createStore(crew);
  const adds = [lendAs(runningRoom, async () => () => ({ ...room, actions: {} }) as never)];
  const stopLending = lend(createShell({ features: [{ name: 'rooms', adds }], userId: 'elif', report: vi.fn() }));
  const { unmount } = render(
    <I18nProvider locale="en">
      <GamingWindow userId="elif" features={[]} openPlace={async () => {}} />
    </I18nProvider>,
  );
  const write = (value: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value } });
  const send = () => fireEvent.submit(screen.getByRole('textbox').closest('form')!);
  await screen.findByRole('textbox');
  write('He is a liar');
  channelId = 'lobby';
  send();
  room.set({ ...crew, id: 'lobby', name: 'lobby' });
  await screen.findByRole('heading', { name: 'lobby' });
  await expect.poll(() => screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
  write('Hello');
  send();
  await expect.poll(() => said).toEqual(['lobby: Hello']);
  channelId = 'crew';
  room.set(crew);
  await expect.poll(() => screen.getByRole<HTMLInputElement>('textbox').value).toBe('He is a liar');
  unmount();
  stopLending();
});
