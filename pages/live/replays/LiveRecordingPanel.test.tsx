import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ownStream } from '../broadcast/ownStream.ts';
import { clipsService } from '../clips/clipsService.ts';
import { LiveRecordingPanel } from './LiveRecordingPanel.tsx';

test('a recording begins only where the stream is sent, as no other window can tell those who are recorded', async () => {
  const look = vi.spyOn(clipsService, 'captureStatus').mockResolvedValue({ ok: true, data: 'AVAILABLE' });
  const { shell } = renderInShell(<LiveRecordingPanel liveId="kettles" />);
  await act(async () => void (await look.mock.results[0]?.value));
  expect(screen.queryByRole('button')).toBeNull();
  act(() => shell.use(ownStream).set('kettles'));
  await screen.findByRole('button', { name: 'Record' });
});
