import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { audioQualityProfileStore } from '../../audio/audioQualityProfile.ts';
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

test('whoever sends music reads why no noise is reduced', async () => {
  const music = { ...audioQualityProfileStore.getSnapshot(), profile: 'music' } as const;
  vi.spyOn(audioQualityProfileStore, 'getSnapshot').mockReturnValue(music);
  renderInShell(<NoiseResult />, [{ name: 'voice', provides: [standIn(voiceSession, createStore(idleVoice))] }]);
  expect((await screen.findByRole('status')).textContent).toContain('music profile');
});
