import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { MicrophoneSection } from './MicrophoneSection.tsx';

afterEach(() => void vi.restoreAllMocks());

test('the microphone stays closed when people allow it after they have gone on', async () => {
  const asked = { ...voiceDeviceService.getSnapshot(), isSupported: true, permission: 'prompt' as const };
  const allowed = { ...asked, permission: 'granted' as const, inputDevices: [{} as never] };
  const answer = Promise.withResolvers<typeof allowed>();
  vi.spyOn(voiceDeviceService, 'getSnapshot').mockReturnValue(asked);
  vi.spyOn(voiceDeviceService, 'refresh').mockReturnValue(answer.promise);
  const open = vi.spyOn(voiceDeviceService, 'startMicrophoneTest').mockResolvedValue();

  const { unmount } = render(<MicrophoneSection />, {
    wrapper: ({ children }) => <I18nProvider locale="en">{children}</I18nProvider>,
  });
  fireEvent.click(screen.getByRole('button', { name: 'Test microphone' }));
  unmount();
  answer.resolve(allowed);
  await answer.promise;
  await Promise.resolve();
  expect(open).not.toHaveBeenCalled();
});
