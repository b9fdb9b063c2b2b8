import { useEffect, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import type { VoiceDeviceState } from '#voice/devices/voiceDeviceState.ts';
import { LevelMeter } from './LevelMeter.tsx';
import { MediaSection } from './MediaSection.tsx';

const faults = {
  permission: 'audioVideo.error.permission',
  unavailable: 'audioVideo.error.unavailable',
  busy: 'audioVideo.error.busy',
  unsupported: 'audioVideo.error.unsupported',
  'output-routing': 'audioVideo.error.outputRouting',
  failed: 'audioVideo.error.unknown',
} as const;

/** One press asks for the microphone and lets people see that they are heard. */
export function MicrophoneSection() {
  const { t } = useTranslation('firstLaunch');
  const device = useStoreValue(voiceDeviceService);
  const { permission, inputDevices, selectedInputId, errorKind, microphoneTestActive: isTesting } = device;
  const [isAsking, setAsking] = useState(false);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    void voiceDeviceService.refresh();
    return () => {
      isOpen.current = false;
      voiceDeviceService.stopTests();
    };
  }, []);

  async function test() {
    if (isTesting) return voiceDeviceService.stopMicrophoneTest();
    setAsking(true);
    const found = permission === 'granted' ? device : await voiceDeviceService.refresh(true);
    setAsking(false);
    // People may have gone on before they answered.
    if (!isOpen.current) return;
    if (found.permission === 'granted' && found.inputDevices.length) await voiceDeviceService.startMicrophoneTest();
  }

  const { state, tone } = describe(device);
  const isForMicrophone = errorKind && errorKind !== 'output-routing';
  return (
    <MediaSection
      title={t('audioVideo.microphone')}
      state={t(state)}
      tone={tone}
      fault={isForMicrophone ? t(permission === 'denied' ? 'audioVideo.permissionBlockedBody' : faults[errorKind]) : ''}
    >
      <div className="account-media-pair">
        <DeviceSelect
          label={t('audioVideo.inputDevice')}
          icon="microphone"
          devices={inputDevices}
          chosenId={selectedInputId}
          onChoose={id => void voiceDeviceService.selectInput(id)}
        />
        <Button busy={isAsking} disabled={!device.isSupported} onClick={() => void test()}>
          {t(isTesting ? 'audioVideo.stopTest' : 'audioVideo.testMicrophone')}
        </Button>
      </div>
      <LevelMeter level={device.microphoneLevel} label={t('audioVideo.inputLevel')} />
      {device.notice && (
        <p role="status" className="account-setup-note">
          {t('audioVideo.deviceChanged')}
        </p>
      )}
    </MediaSection>
  );
}

function describe(device: VoiceDeviceState) {
  const { permission, setupStatus, microphoneTestActive, microphoneTestAttempted, microphoneTestPassed } = device;
  if (permission === 'denied') return { state: 'audioVideo.accessBlocked', tone: 'danger' } as const;
  if (setupStatus === 'unavailable') return { state: 'audioVideo.noMicrophoneFound', tone: 'danger' } as const;
  if (setupStatus === 'unsupported') return { state: 'audioVideo.unavailable', tone: 'danger' } as const;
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
