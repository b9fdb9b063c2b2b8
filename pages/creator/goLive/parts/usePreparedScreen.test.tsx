import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import * as capture from '#voice/capture/openScreen.ts';
import { usePreparedScreen } from './usePreparedScreen.ts';

test('whoever closes the window that they were about to show learns that it has to be chosen again', async () => {
  const say = vi.spyOn(toasts, 'pushToast');
  const track = Object.assign(new EventTarget(), { readyState: 'live', stop() {} });
  const stream = { getTracks: () => [track], getVideoTracks: () => [track] } as unknown as MediaStream;
  vi.spyOn(capture, 'openScreen').mockResolvedValue({ stream, source: undefined });
  const { result } = renderHook(usePreparedScreen, {
    wrapper: ({ children }) => <I18nProvider locale="en">{children}</I18nProvider>,
  });
  await act(async () => {
    await result.current.take('window:1', 'auto', 'Kettles', { content: 'text', frameRate: 30, includeAudio: false });
  });
  expect(result.current.screen?.label).toBe('Kettles');
  act(() => void track.dispatchEvent(new Event('ended')));
  expect(result.current.screen).toBeUndefined();
  expect(say).toHaveBeenCalledWith('What you wanted to show is gone. Choose it again.', 'error');
});
