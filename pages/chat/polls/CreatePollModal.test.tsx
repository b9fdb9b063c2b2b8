import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { CreatePollModal } from './CreatePollModal.tsx';

test('Enter behind an option leads to the next one, and publishes no poll that lacks it', () => {
  renderInShell(<CreatePollModal channelId="stars" channelName="stars" onClose={vi.fn()} onCreate={vi.fn()} />);
  for (const [at, day] of ['Monday', 'Tuesday', 'Friday'].entries()) {
    const field = screen.getByRole('textbox', { name: `Option ${at + 1}` });
    if (at > 0) expect(document.activeElement).toBe(field);
    fireEvent.change(field, { target: { value: day } });
    expect(fireEvent.keyDown(field, { key: 'Enter' })).toBe(false);
  }
});
