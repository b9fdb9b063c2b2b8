import { fireEvent, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { toWorkspaceAttachment } from '../../messages/toWorkspaceAttachment.ts';
import { VoiceNote } from './VoiceNote.tsx';

const file = (id: string, url = 'blob:http://localhost/voice') => ({
  ...toWorkspaceAttachment({ id, messageId: id, type: 'audio', url: '', name: '', createdAt: '' }),
  url,
});

test('a recording is heard with one press whenever its address has ended, and one that is broken is left alone', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  let count = 0;
  const createVerifiedAttachmentUrl = vi.fn(async () => {
    count += 1;
    return { ok: true, data: `https://files.test/${count}` } as const;
  });
  const { container } = renderInShell(
    <FileAddresses value={{ createVerifiedAttachmentUrl }}>
      <VoiceNote file={file('one', 'https://files.test/0')} />
    </FileAddresses>,
  );
  const sound = container.querySelector('audio')!;
  for (const next of [1, 2]) {
    fireEvent.loadedMetadata(sound);
    fireEvent.click(container.querySelector('button')!);
    fireEvent.error(sound);
    await waitFor(() => expect(sound.src).toBe(`https://files.test/${next}`));
    expect(play).toHaveBeenCalledTimes(2 * next);
    fireEvent.pause(sound);
  }
  fireEvent.error(sound);
  expect(createVerifiedAttachmentUrl).toHaveBeenCalledTimes(2);
});

test('a recording whose address has ended without a connection can be heard once that is back', async () => {
  const change = controlNetwork('backend_unreachable');
  const createVerifiedAttachmentUrl = vi.fn(async (): Promise<ServiceResult<string>> => failure('NETWORK'));
  const { container } = renderInShell(
    <FileAddresses value={{ createVerifiedAttachmentUrl }}>
      <VoiceNote file={file('one', 'https://files.test/0')} />
    </FileAddresses>,
  );
  fireEvent.error(container.querySelector('audio')!);
  await waitFor(() => expect(container.querySelector('audio')).toBeNull());
  createVerifiedAttachmentUrl.mockResolvedValue({ ok: true, data: 'https://files.test/1' });
  change({ state: 'online', product: 'ONLINE' });
  await waitFor(() => expect(container.querySelector('audio')?.src).toBe('https://files.test/1'));
});

test('a voice message falls silent when the next one is played', () => {
  const { container } = renderInShell(['one', 'two'].map(id => <VoiceNote key={id} file={file(id)} />));
  const silenced: unknown[] = [];
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: unknown) {
    silenced.push(this);
  });
  const [first, second] = container.querySelectorAll('audio');
  fireEvent.play(second!);
  expect(silenced).toEqual([first]);
});
