import { screen } from '@testing-library/react';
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
