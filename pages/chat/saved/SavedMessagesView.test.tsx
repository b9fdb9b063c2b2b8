import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type BookmarkRecord, bookmarkService } from './bookmarkService.ts';
import { SavedMessagesView } from './SavedMessagesView.tsx';
import type { SavedMessageItem } from './savedMessageService.ts';

const saved = (messageId: string, communityId = 'sky'): SavedMessageItem => ({
  id: `saved-${messageId}`,
  messageId,
  communityId,
  channelId: 'stars',
  authorId: 'ada',
  preview: messageId,
  messageCreatedAt: '2026-01-01T00:00:00Z',
  createdAt: '2026-01-02T00:00:00Z',
});
const bookmark = { contentType: 'message', contentId: 'Orion', collectionId: 'c1' } as BookmarkRecord;
const collections = vi.spyOn(bookmarkService, 'listCollections');
const createCollection = vi.spyOn(bookmarkService, 'createCollection');
vi.spyOn(bookmarkService, 'listBookmarks').mockResolvedValue({ ok: true, data: [bookmark] });
// The page of a test has no realtime connection.
const subscribe = vi.spyOn(bookmarkService, 'subscribe').mockReturnValue(() => {});
beforeEach(() => {
  collections.mockResolvedValue({ ok: true, data: [{ id: 'c1', name: 'Constellations', createdAt: '' }] });
});

const actions = { onOpen: vi.fn(), onUnsave: vi.fn(), onOpenImage: vi.fn(), findAttachments: () => [] };
const open = (...items: SavedMessageItem[]) =>
  renderInShell(<SavedMessagesView items={items} communities={[sampleCommunity()]} actions={actions} />);

test('a collection shows what lies in it, and of what is gone only the way to remove it', async () => {
  open(saved('Orion'), saved('Moon'), saved('Lost', 'left'));
  const gone = screen.getByText('This content is no longer available').closest('article')!;
  expect(gone.querySelectorAll('button')).toHaveLength(1);
  fireEvent.click(gone.querySelector('button')!);
  expect(actions.onUnsave).toHaveBeenCalledWith(saved('Lost', 'left'));
  fireEvent.click(await screen.findByRole('button', { name: /^Constellations/ }));
  expect([screen.queryByText('Orion'), screen.queryByText('Moon')]).toEqual([expect.anything(), null]);
});

test('a new collection that could not be made keeps its name in the field', async () => {
  createCollection.mockResolvedValueOnce(failure('BOOKMARK_SAVE_FAILED'));
  open(saved('Orion'));
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'New collection' });
  fireEvent.change(field, { target: { value: 'Planets' } });
  await act(async () => void fireEvent.submit(field.form!));
  expect([field.value, screen.getByRole('alert')]).toEqual(['Planets', expect.anything()]);
});

test('collections that cannot be read can be asked for again', async () => {
  collections.mockResolvedValueOnce(failure('BOOKMARK_COLLECTIONS_UNAVAILABLE'));
  open(saved('Orion'));
  fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('button', { name: /^Constellations/ });
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a new collection brings those that could not be read', async () => {
  collections.mockResolvedValueOnce(failure('BOOKMARK_COLLECTIONS_UNAVAILABLE'));
  createCollection.mockResolvedValueOnce({ ok: true, data: { id: 'c1', name: 'Constellations', createdAt: '' } });
  open(saved('Orion'));
  await screen.findByRole('alert');
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'New collection' });
  fireEvent.change(field, { target: { value: 'Constellations' } });
  fireEvent.submit(field.form!);
  await screen.findByRole('button', { name: /^Constellations/ });
});

test('what is sorted on another device shows here too', async () => {
  open(saved('Orion'));
  await screen.findByRole('button', { name: /^Constellations/ });
  collections.mockResolvedValue({ ok: true, data: [{ id: 'c2', name: 'Comets', createdAt: '' }] });
  act(() => subscribe.mock.lastCall?.[0]());
  await screen.findByRole('button', { name: /^Comets/ });
});
