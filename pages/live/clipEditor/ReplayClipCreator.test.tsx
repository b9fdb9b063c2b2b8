/*
 * Checks what the dialog around the editor has to hold on to while a clip is cut and sent: it
 * stays open until the answer is there, and it keeps its recording when the list changes.
 * `clipsService.create` is replaced in both tests, so no clip is really made.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { clipsService } from '../clips/clipsService.ts';
import { ReplayClipCreator } from './ReplayClipCreator.tsx';

const recording = {
  id: 'evening',
  title: 'Kettles',
  durationMs: 600_000,
  sourceAspectRatio: 16 / 9,
  canClip: true,
  communityName: null,
  communityShareAllowed: false,
  excludedRanges: [],
};

const list = createStore([recording]);
/**
 * Reads the list from the store, so that setting it renders the dialog again with other
 * recordings, as a parent would.
 */
const Creator = () => <ReplayClipCreator replays={useStoreValue(list)} onClip={() => {}} onClose={() => {}} />;

test('nobody leaves the editor while their clip is on its way, and misses that it was refused', async () => {
  const { promise, resolve } = Promise.withResolvers<ServiceResult<{ id: string }>>();
  vi.spyOn(clipsService, 'create').mockReturnValue(promise);
  const onClose = vi.fn();
  renderInShell(<ReplayClipCreator replays={[recording]} onClip={vi.fn()} onClose={onClose} />);
  // Pressed twice: while the answer is pending it must do nothing, and after the refusal it must
  // close the dialog once.
  const leave = () => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Escape' });
  fireEvent.click(await screen.findByRole('button', { name: 'Publish clip' }));
  leave();
  expect(onClose).not.toHaveBeenCalled();
  resolve(failure('NETWORK'));
  await screen.findByRole('alert');
  leave();
  expect(onClose).toHaveBeenCalledOnce();
});

test('a clip is cut from the recording with which somebody has begun, also when there is a newer one by now', async () => {
  const create = vi.spyOn(clipsService, 'create').mockResolvedValue(failure('NETWORK'));
  renderInShell(<Creator />);
  fireEvent.change(await screen.findByRole('textbox'), { target: { value: 'It whistles' } });
  // The newcomer takes the first place, which is the one chosen when the dialog opens.
  act(() => list.set([{ ...recording, id: 'night' }, recording]));
  fireEvent.click(screen.getByRole('button', { name: 'Publish clip' }));
  // Still `evening`, with the typed title. The last argument is a random key, so only its type can
  // be checked.
  expect(create.mock.lastCall).toMatchObject(['evening', { title: 'It whistles' }, expect.any(String)]);
});
