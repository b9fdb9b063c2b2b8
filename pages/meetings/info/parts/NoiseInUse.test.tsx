import { screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';
import { NoiseInUse } from './NoiseInUse.tsx';

test('nobody reads that the standard takes the place of the standard', () => {
  onTestFinished(() => void microphoneProcessingService.deactivateSession());
  microphoneProcessingService.requestMode('standard');
  microphoneProcessingService.markFailed('No microphone confirms it.');
  renderInShell(<NoiseInUse />);
  expect(screen.getByText('Standard → Off').dataset.tooltip).toBe('Doesn’t work right now.');
});
