import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { newMeetingRoomDialog } from '../menus/menuServices.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { ChannelEditDialog } from './dialogs/ChannelEditDialog.tsx';
import { CreateChannelHost } from './dialogs/CreateChannelHost.tsx';
import { CreateChannelModal } from './dialogs/CreateChannelModal.tsx';

const sky = sampleCommunity();
const onClose = vi.fn();
const onSubmit = vi.fn(async (): Promise<ServiceResult> => failure('CHANNEL_CREATE_FAILED'));
const show = (dialog: ReactNode) => render(<I18nProvider locale="en">{dialog}</I18nProvider>);
const submit = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
const write = (field: string, value: string) => fireEvent.change(screen.getByLabelText(field), { target: { value } });

test('a new channel has its name as it will be stored, and the dialog stays until it is', async () => {
  show(<CreateChannelModal community={sky} defaultCategoryId="gone" onClose={onClose} onSubmit={onSubmit} />);
  write('Channel name', ' Late  Nights ');
  await submit('Create channel');
  expect(onSubmit).toHaveBeenLastCalledWith({ name: 'late-nights', type: 'text', categoryId: 'talk' });
  expect(onClose).not.toHaveBeenCalled();
  onSubmit.mockResolvedValueOnce({ ok: true, data: undefined });
  await submit('Create channel');
  expect(onClose).toHaveBeenCalledOnce();
});

test('whoever closes the dialog before the channel is stored hears when it is refused', async () => {
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const { promise, resolve } = Promise.withResolvers<ServiceResult>();
  onSubmit.mockReturnValueOnce(promise);
  const { unmount } = show(<CreateChannelModal community={sky} onClose={onClose} onSubmit={onSubmit} />);
  write('Channel name', 'attic');
  await submit('Create channel');
  onClose.mockClear();
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  expect(onClose).toHaveBeenCalledOnce();
  unmount();
  await act(async () => resolve(failure('CHANNEL_NAME_TAKEN')));
  expect(pushToast.mock.lastCall?.[0]).toBe('There’s already a channel with this name. Choose another one.');
  pushToast.mockRestore();
});

test('whoever writes a name of which nothing can be stored reads what it needs, and not what it would become', () => {
  show(<CreateChannelModal community={sky} onClose={onClose} onSubmit={onSubmit} />);
  screen.getByText(/^Saved as/);
  write('Channel name', '東京');
  screen.getByText('Give the channel a name with letters or numbers.');
  expect(screen.queryByText(/^Saved as/)).toBeNull();
});

test('only what the person has changed of a channel is stored; a category that they can’t see stays', async () => {
  const channel = sampleChannel('attic', { categoryId: 'hidden' });
  show(<ChannelEditDialog channel={channel} categories={sky.categories} onClose={onClose} onSubmit={onSubmit} />);
  write('Topic', ' Old boxes ');
  await submit('Save changes');
  expect(onSubmit).toHaveBeenLastCalledWith({ topic: 'Old boxes' });
});

const choose = async (field: string, option: string) => {
  fireEvent.click(screen.getByRole('combobox', { name: field }));
  const row = await screen.findByRole('option', { name: new RegExp(`^${option}`) });
  fireEvent.pointerDown(row);
  fireEvent.click(row);
};
const rooms = { id: 'rooms', name: 'Rooms', channels: [sampleChannel('bench', { type: 'voice' })] };

test.each([
  { why: 'by itself', defaultCategoryId: undefined, chosen: undefined, lands: 'rooms' },
  { why: 'unless it was wanted in another category', defaultCategoryId: 'talk', chosen: undefined, lands: 'talk' },
  { why: 'unless another place was chosen', defaultCategoryId: undefined, chosen: 'Attic', lands: 'attic' },
])('a voice room stands beside the others, $why', async ({ defaultCategoryId, chosen, lands }) => {
  const categories = [...sky.categories, rooms, { id: 'attic', name: 'Attic', channels: [] }];
  const place = { community: { ...sky, categories }, defaultCategoryId };
  show(<CreateChannelModal {...place} onClose={onClose} onSubmit={onSubmit} />);
  write('Channel name', 'corner');
  if (chosen) await choose('Category', chosen);
  fireEvent.click(screen.getByRole('radio', { name: /^Voice.*video/ }));
  await submit('Create channel');
  expect(onSubmit).toHaveBeenLastCalledWith({ name: 'corner', type: 'voice', categoryId: lands });
});

test.each([
  ['ada', 1],
  ['linus', 0],
])('%s finds the way to a new meeting room among the channels: %i', (userId, ways) => {
  const load = async () => () => null;
  const meetings = { name: 'meetings', provides: [provide(newMeetingRoomDialog, load)] };
  const { shell } = renderInShell(<CreateChannelHost community={sky} onClose={onClose} />, [meetings], userId);
  const buttons = screen.queryAllByRole('button', { name: 'New meeting room' });
  expect(buttons).toHaveLength(ways);
  for (const button of buttons) fireEvent.click(button);
  expect(shell.dialogs.getSnapshot()).toHaveLength(ways);
});
