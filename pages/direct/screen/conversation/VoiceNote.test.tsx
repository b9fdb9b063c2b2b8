import { fireEvent } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { toWorkspaceAttachment } from '../../messages/toWorkspaceAttachment.ts';
import { VoiceNote } from './VoiceNote.tsx';

test('a voice message falls silent when the next one is played', () => {
  const file = (id: string) => ({
    ...toWorkspaceAttachment({ id, messageId: id, type: 'audio', url: '', name: '', createdAt: '' }),
    url: 'blob:http://localhost/voice',
  });
  const { container } = renderInShell(['one', 'two'].map(id => <VoiceNote key={id} file={file(id)} />));
  const silenced: unknown[] = [];
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: unknown) {
    silenced.push(this);
  });
  const [first, second] = container.querySelectorAll('audio');
  fireEvent.play(second!);
  expect(silenced).toEqual([first]);
});
