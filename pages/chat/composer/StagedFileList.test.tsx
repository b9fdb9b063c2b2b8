import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { StagedFileList } from './StagedFileList.tsx';

test('what somebody has just spoken is called a voice message, and a picture by its name', () => {
  const files = ['voice-message.webm audio/webm', 'hill.png image/png'].map(file => {
    const [name = '', type = ''] = file.split(' ');
    return {
      id: name,
      name,
      type,
      size: 1,
      url: `blob:http://localhost/${name}`,
      file: new File(['x'], name, { type }),
    };
  });
  renderInShell(<StagedFileList files={files} onRemove={vi.fn()} />);
  const labels = screen.getAllByRole('button', { name: /^Remove/ }).map(button => button.getAttribute('aria-label'));
  expect(labels).toEqual(['Remove Voice message', 'Remove hill.png']);
});
