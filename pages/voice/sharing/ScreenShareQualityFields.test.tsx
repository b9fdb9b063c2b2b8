import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScreenShareQualityFields } from './ScreenShareQualityFields.tsx';

test('whoever shares the sound of their computer reads what else the others may hear', () => {
  renderInShell(<ScreenShareQualityFields />);
  const sound = screen.getByRole('checkbox', { name: 'Share system audio' });
  fireEvent.click(sound);
  screen.getByText(/can include other applications and call playback/);
  fireEvent.click(sound);
  expect(screen.queryByText(/other applications/)).toBeNull();
});
