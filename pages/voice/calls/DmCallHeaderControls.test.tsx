import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { DmCallHeaderControls } from './DmCallHeaderControls.tsx';

test('whoever calls to show a screen opens no camera', () => {
  const onCall = vi.fn(async () => {});
  renderInShell(<DmCallHeaderControls talkId="talk" name="Ben" onCall={onCall} />);
  fireEvent.click(screen.getByRole('button', { name: 'Start screen sharing with Ben' }));
  expect(onCall.mock.calls).toEqual([['voice']]);
});
