import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { StreamPicture } from './StreamPicture.tsx';

test('a picture that floats over other windows is gone with the page that it came from', () => {
  const { unmount } = renderInShell(<StreamPicture shareId="kettles" label="Kettles" onPlaying={vi.fn()} />);
  const exit = vi.fn(async () => {});
  Object.assign(document, { pictureInPictureElement: screen.getByLabelText('Kettles'), exitPictureInPicture: exit });
  unmount();
  expect(exit).toHaveBeenCalledOnce();
});
