import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { clipsService } from '../clips/clipsService.ts';
import { ReplayClipCreator } from './ReplayClipCreator.tsx';

test('nobody leaves the editor while their clip is on its way, and misses that it was refused', async () => {
  const { promise, resolve } = Promise.withResolvers<ServiceResult<{ id: string }>>();
  vi.spyOn(clipsService, 'create').mockReturnValue(promise);
  const onClose = vi.fn();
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
  renderInShell(<ReplayClipCreator replays={[recording]} onClip={vi.fn()} onClose={onClose} />);
  const leave = () => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Escape' });
  fireEvent.click(await screen.findByRole('button', { name: 'Publish clip' }));
  leave();
  expect(onClose).not.toHaveBeenCalled();
  resolve(failure('NETWORK'));
  await screen.findByRole('alert');
  leave();
  expect(onClose).toHaveBeenCalledOnce();
});
