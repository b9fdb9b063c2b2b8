import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleMessage } from '../history/sampleMessage.ts';
import type { WorkspaceAttachment } from '../history/workspaceMessage.ts';
import { InlineEdit } from './InlineEdit.tsx';

const picture: WorkspaceAttachment = {
  id: 'lake',
  type: 'image',
  url: '',
  publicUrl: null,
  thumbnailUrl: null,
  storagePath: 'stars/lake.png',
  mimeType: 'image/png',
  alt: 'lake.png',
  blurhashPlaceholder: null,
  scanStatus: 'clean',
};

const onSave = vi.fn();

function ChangingMessage() {
  const [body, setBody] = useState('At seven');
  return (
    <>
      <button type="button" onClick={() => setBody('At eight')}>
        Change it elsewhere
      </button>
      <InlineEdit message={sampleMessage(1, { body })} text="At seven" onSave={onSave} onCancel={vi.fn()} />
    </>
  );
}

test('what was changed in another window meanwhile is replaced only once its writer knows', () => {
  renderInShell(<ChangingMessage />, [], 'ada');
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'At nine' } });
  press('Change it elsewhere');
  press('Save');
  expect(onSave).not.toHaveBeenCalled();
  press('Save');
  expect(onSave.mock.lastCall![1]).toBe('At nine');
});

test.each([
  ['Shared 2 media attachments.', [picture], ''],
  ['Voice message', [picture], ''],
  ['Voice message', [], 'Voice message'],
  ['At the lake', [picture], 'At the lake'],
])('to change "%s" with files %j begins with "%s"', (body, attachments, begins) => {
  const message = sampleMessage(1, { body, attachments });
  renderInShell(<InlineEdit message={message} text={body} onSave={vi.fn()} onCancel={vi.fn()} />, [], 'ada');
  expect(screen.getByRole('textbox')).toHaveProperty('value', begins);
});

test('a few words in a long message go with a single Escape', () => {
  const body = 'The third kettle still leaks. '.repeat(5);
  const onCancel = vi.fn();
  renderInShell(
    <InlineEdit message={sampleMessage(1, { body })} text={body} onSave={onSave} onCancel={onCancel} />,
    [],
    'ada',
  );
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: `Well. ${body}` } });
  fireEvent.keyDown(field, { key: 'Escape' });
  expect(onCancel).toHaveBeenCalledOnce();
});
