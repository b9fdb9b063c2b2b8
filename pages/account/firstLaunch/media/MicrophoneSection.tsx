/*
 * Takes people from the permission to a microphone that hears them. As long as access or a device
 * is missing, a primer with one button stands in; afterwards there is a choice of devices, a test
 * and a level meter. Nearly everything comes from voiceDeviceService, and local state just marks
 * which request is pending. A granted request leads straight into the test, provided the section
 * is still on the page.
 */
import { useEffect, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import type { VoiceDeviceState } from '#voice/devices/voiceDeviceState.ts';
import { LevelMeter } from './LevelMeter.tsx';
import { MediaPrimer } from './MediaPrimer.tsx';
import { MediaSection } from './MediaSection.tsx';

const faults = {
  permission: 'audioVideo.error.permission',
  unavailable: 'audioVideo.error.unavailable',
  busy: 'audioVideo.error.busy',
  unsupported: 'audioVideo.error.unsupported',
  'output-routing': 'audioVideo.error.outputRouting',
  failed: 'audioVideo.error.unknown',
} as const;

/**
 * Keyed by what is in the way. An 'unsupported' permission has no entry and borrows the words of
 * 'unavailable'.
 */
const primers = {
  prompt: ['audioVideo.permissionTitle', 'audioVideo.permissionBody'],
  denied: ['audioVideo.accessBlocked', 'audioVideo.permissionBlockedBody'],
  unavailable: ['audioVideo.noMicrophoneFound', 'audioVideo.noMicrophoneBody'],
} as const;

/** One press asks for the microphone and lets people see that they are heard. */
export function MicrophoneSection() {
  const { t } = useTranslation('firstLaunch');
  const device = useStoreValue(voiceDeviceService);
  const { permission, setupStatus, inputDevices, selectedInputId, errorKind, microphoneTestActive: isTesting } = device;
  const [doing, setDoing] = useState<'asking' | 'switching'>();
  // A ref and not state, because ask() has to read the present value after its await, and a
  // changed value needs no render.
  const isOpen = useRef(true);
  useEffect(() => {
    // Set again on each mount: in development, Strict Mode runs the cleanup and the effect once
    // more, and the ref would otherwise stay false.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  async function ask() {
    setDoing('asking');
    // This waits for as long as people take to answer, and they may leave the section in the
    // meantime.
    const found = await voiceDeviceService.refresh(true);
    setDoing(undefined);
    // People may have gone on before they answered.
    if (!isOpen.current) return;
    // Access alone isn't enough: it can be granted with no microphone plugged in, and then the
    // primer for a missing one shows.
    if (found.permission === 'granted' && found.inputDevices.length) await voiceDeviceService.startMicrophoneTest();
  }
  async function choose(id: string) {
    // Locks the choice until the service has switched, so that a second one can't overlap with the
    // first.
    setDoing('switching');
    await voiceDeviceService.selectInput(id);
    setDoing(undefined);
  }

  // Trouble with the output is left to SpeakerSection, which shows it beside the speakers.
  // Otherwise the same error would appear twice.
  const fault = errorKind !== null && errorKind !== 'output-routing' && t(faults[errorKind]);
  const title = t('audioVideo.microphone');
  const isAllowed = permission === 'granted';
  if (!isAllowed || !inputDevices.length) {
    // Being allowed can only lead here when the list is empty, so 'granted' becomes 'unavailable'.
    // A permission of 'prompt' with a setupStatus of 'unavailable' does too, and the button then
    // says 'audioVideo.tryAgain' instead of 'audioVideo.enableMicrophone'.
    const state = isAllowed || setupStatus === 'unavailable' ? 'unavailable' : permission;
    const [heading, text] = primers[state === 'unsupported' ? 'unavailable' : state];
    const isBroken = state !== 'prompt';
    // Right after access is granted the list may still be loading. Until it is there, neither a
    // fault nor a missing microphone is reported.
    const isLooking = isAllowed && device.isLoading;
    return (
      <MediaSection title={title} fault={!isLooking && fault}>
        <MediaPrimer
          isBroken={isBroken && !isLooking}
          title={t(isLooking ? 'audioVideo.loadingDevices' : heading)}
          text={isLooking ? '' : t(text)}
        >
          <Button busy={doing === 'asking'} onClick={() => void ask()}>
            {t(
              doing === 'asking'
                ? 'audioVideo.requesting'
                : isBroken
                  ? 'audioVideo.tryAgain'
                  : 'audioVideo.enableMicrophone',
            )}
          </Button>
        </MediaPrimer>
      </MediaSection>
    );
  }
  const { state, tone } = describe(device);
  return (
    <MediaSection title={title} state={t(state)} tone={tone} fault={fault}>
      <div className="account-media-pair">
        <DeviceSelect
          label={t('audioVideo.inputDevice')}
          icon="microphone"
          devices={inputDevices}
          chosenId={selectedInputId}
          disabled={doing === 'switching'}
          onChoose={id => void choose(id)}
        />
        <Button
          onClick={() =>
            isTesting ? voiceDeviceService.stopMicrophoneTest() : void voiceDeviceService.startMicrophoneTest()
          }
        >
          {t(isTesting ? 'audioVideo.stopTest' : 'audioVideo.testMicrophone')}
        </Button>
      </div>
      <LevelMeter level={device.microphoneLevel} />
      {device.notice && (
        <p role="status" className="account-setup-note">
          {t('audioVideo.deviceChanged')}
        </p>
      )}
    </MediaSection>
  );
}

/**
 * A pass goes before everything else, so it outlasts the test: heard and still running gives
 * 'audioVideo.inputDetected', heard and stopped 'audioVideo.testPassed'. A test that ended without
 * a pass gives 'audioVideo.noInputDetected', in a neutral tone, as silence isn't an error.
 */
function describe(device: VoiceDeviceState) {
  const { microphoneTestActive, microphoneTestAttempted, microphoneTestPassed } = device;
  if (microphoneTestPassed)
    return {
      state: microphoneTestActive ? 'audioVideo.inputDetected' : 'audioVideo.testPassed',
      tone: 'success',
    } as const;
  if (microphoneTestActive) return { state: 'audioVideo.listening', tone: 'neutral' } as const;
  return {
    state: microphoneTestAttempted ? 'audioVideo.noInputDetected' : 'audioVideo.notTested',
    tone: 'neutral',
  } as const;
}
