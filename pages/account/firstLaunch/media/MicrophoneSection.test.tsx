/*
 * Checks that a late permission doesn't open the microphone, and that the audio setup shows the
 * right words and button for each obstacle. The voice service is a shared object, so its methods
 * are spied on and no real device is touched. Texts are matched in English, so changed
 * translations have to be followed here.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import type { VoiceDeviceState } from '#voice/devices/voiceDeviceState.ts';
import { FirstLaunchAudioSetup } from './FirstLaunchAudioSetup.tsx';
import { MicrophoneSection } from './MicrophoneSection.tsx';

// The spies sit on the shared service and would otherwise leak into the next test.
afterEach(() => void vi.restoreAllMocks());

test('the microphone stays closed when people allow it after they have gone on', async () => {
  const asked = { ...voiceDeviceService.getSnapshot(), isSupported: true, permission: 'prompt' as const };
  // One empty object will do as a device, since ask() looks at nothing but the length of the list.
  const allowed = { ...asked, permission: 'granted' as const, inputDevices: [{} as never] };
  // Held open by hand, so that the section can be unmounted between the question and the answer.
  const answer = Promise.withResolvers<typeof allowed>();
  vi.spyOn(voiceDeviceService, 'getSnapshot').mockReturnValue(asked);
  vi.spyOn(voiceDeviceService, 'refresh').mockReturnValue(answer.promise);
  const open = vi.spyOn(voiceDeviceService, 'startMicrophoneTest').mockResolvedValue();

  const { unmount } = render(<MicrophoneSection />, {
    wrapper: ({ children }) => <I18nProvider locale="en">{children}</I18nProvider>,
  });
  fireEvent.click(screen.getByRole('button', { name: 'Turn on microphone' }));
  unmount();
  answer.resolve(allowed);
  await answer.promise;
  // Another microtask gives ask() the time to go on after the answer; without it, a wrong call
  // might come after the check.
  await Promise.resolve();
  expect(open).not.toHaveBeenCalled();
});

test.each([
  ['asks for the microphone first', { permission: 'prompt' }, 'Let others hear you', 'Turn on microphone'],
  ['says how to allow one that is blocked', { permission: 'denied' }, 'Microphone access is blocked', 'Try again'],
  ['asks for one where there is none', { permission: 'granted' }, 'No microphone found', 'Try again'],
  ['offers nothing where nothing can be used', { isSupported: false }, 'Sound can’t be set up here', undefined],
])('the first setup %s', (_, state, title, way) => {
  // The row's state is spread last, so that the final case can turn isSupported off again. The
  // 'granted' case relies on the service starting without input devices.
  const found = { ...voiceDeviceService.getSnapshot(), isSupported: true, ...state } as VoiceDeviceState;
  vi.spyOn(voiceDeviceService, 'getSnapshot').mockReturnValue(found);
  vi.spyOn(voiceDeviceService, 'refresh').mockResolvedValue(found);
  render(<FirstLaunchAudioSetup />, {
    wrapper: ({ children }) => <I18nProvider locale="en">{children}</I18nProvider>,
  });
  screen.getByText(title);
  if (way) screen.getByRole('button', { name: way });
  else expect(screen.queryAllByRole('button')).toEqual([]);
});
