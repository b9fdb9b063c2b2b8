import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { lend } from '../lending/lend.ts';
import { lendAs } from '../lending/loan.ts';
import { ConversationCall } from './ConversationCall.tsx';
import { type Calling, calling } from './calling.ts';
import { runningRoom } from './runningRoom.ts';

test('whoever calls from a conversation’s window hangs up there too, also while it rings', async () => {
  const calls = createStore<Calling>({ ring: null, talkId: 'quay', isInRoom: false });
  const room = createStore({ id: 'quay', isCall: true, name: 'Mira', people: [], pictures: [] });
  const control = vi.fn();
  const adds = [
    lendAs(calling, async () => () => ({ ...calls, actions: {} as never })),
    lendAs(runningRoom, async () => () => ({ ...room, actions: { control } }) as never),
  ];
  const stopLending = lend(createShell({ features: [{ name: 'calls', adds }], userId: 'elif', report: vi.fn() }));
  history.replaceState(null, '', '?conversationId=quay');
  const { unmount } = render(
    <I18nProvider locale="en">
      <ConversationCall />
    </I18nProvider>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'End call' }));
  await expect.poll(() => control.mock.calls).toEqual([['leave']]);
  screen.getByText('Ringing');
  calls.set({ ring: null, talkId: 'quay', isInRoom: true });
  await expect.poll(() => screen.queryByText('Ringing')).toBeNull();
  calls.set({ ring: null, talkId: 'pier', isInRoom: true });
  await expect.poll(() => screen.queryByRole('button', { name: 'End call' })).toBeNull();
  unmount();
  stopLending();
  history.replaceState(null, '', '/');
});
