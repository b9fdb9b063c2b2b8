import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import type { CameraState } from '#voice/devices/cameraState.ts';
import { MeetingCameraPreview } from './parts/MeetingCameraPreview.tsx';

const missing = { code: 'CAMERA_MISSING' } as const;

test.each<[Partial<CameraState>, string]>([
  [{ error: missing }, 'No camera was detected. You can still join with camera off.'],
  [
    { error: missing, notice: 'removed' },
    'The selected camera was removed. Corvela switched to the system default camera.',
  ],
  [
    { error: { code: 'CAMERA_DENIED' }, notice: 'revoked' },
    'Camera access changed. Your meeting camera was turned off.',
  ],
  [{ error: null, notice: 'restored' }, 'Camera access was restored. Refreshing camera devices…'],
])('whoever prepares for a meeting reads what has become of their camera: %j', (change, words) => {
  const state = { ...cameraCheck.getSnapshot(), notice: null, ...change };
  vi.spyOn(cameraCheck, 'getSnapshot').mockReturnValue(state);
  const { unmount } = renderInShell(<MeetingCameraPreview isSeen isHeard />);
  screen.getByText(words);
  unmount();
  renderInShell(<MeetingCameraPreview isSeen={false} isHeard={false} />);
  expect(screen.queryByText(words)).toBeNull();
});
