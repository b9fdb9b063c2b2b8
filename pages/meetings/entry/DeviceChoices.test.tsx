import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { deviceSentences } from '#voice/devices/deviceSentences.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { DeviceChoices } from './parts/DeviceChoices.tsx';

test('whoever prepares for a meeting reads why their microphone isn’t heard, and who only listens doesn’t', () => {
  const state = { ...voiceDeviceService.getSnapshot(), error: deviceSentences.inputBusy };
  vi.spyOn(voiceDeviceService, 'getSnapshot').mockReturnValue(state);
  const { unmount } = renderInShell(<DeviceChoices speaks isSeen={false} />);
  expect(screen.getByRole('alert').textContent).toMatch(/busy in another application/);
  unmount();
  renderInShell(<DeviceChoices speaks={false} isSeen={false} />);
  expect(screen.queryByRole('alert')).toBeNull();
});
