import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { offerWords } from './offerWords.ts';

test('whoever was writing takes their words along, as the dialog in which they stand goes with the old version', async () => {
  onTestFinished(() => void remoteConfigService.applyConfig({}, 'defaults'));
  onTestFinished(offerWords());
  const copy = vi.spyOn(clipboardService, 'copyText').mockResolvedValue({ ok: true, data: undefined });
  render(<textarea defaultValue="Half a report" />);
  render(<ToastRegion />);
  // The servers say so again with each look.
  for (const latestVersion of ['900.0.0', '901.0.0'])
    act(() => void remoteConfigService.applyConfig({ latestVersion, minimumSupportedVersion: '900.0.0' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Copy' }));
  expect(copy).toHaveBeenCalledWith('Half a report');
});
