import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import { idleVoice } from '../../session/voiceSnapshot.ts';
import { NoiseResult } from './NoiseResult.tsx';

afterEach(() => vi.restoreAllMocks());

test('whoever’s noise reduction doesn’t run reads so, and can try again', async () => {
  const failed = { ...microphoneProcessingService.getSnapshot(), requestedMode: 'standard', status: 'failed' } as const;
  vi.spyOn(microphoneProcessingService, 'getSnapshot').mockReturnValue(failed);
  const devices = { ...voiceDeviceService.getSnapshot(), permission: 'granted' } as const;
  vi.spyOn(voiceDeviceService, 'getSnapshot').mockReturnValue(devices);
  const reapplyMicrophoneProcessing = vi.fn();
  const session = { ...createStore(idleVoice), service: { reapplyMicrophoneProcessing } };
  renderInShell(<NoiseResult />, [{ name: 'voice', provides: [standIn(voiceSession, session)] }]);
  expect(await screen.findByText('Standard')).toBeTruthy();
  expect(screen.getByRole('status').textContent).toContain('could not be restored');
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(reapplyMicrophoneProcessing).toHaveBeenCalled();
});
