import type { ComponentProps } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { DeviceNotes } from '#voice/devices/DeviceNotes.tsx';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '#voice/noise/microphoneProcessingService.ts';

/** The devices of a meeting. Each can be tried before anybody else hears or sees it. Who only listens needs one. */
export function DeviceChoices({ speaks, isSeen }: { speaks: boolean; isSeen: boolean }) {
  const { t } = useTranslation('firstLaunch');
  const { cameras, selectedCameraId, hasNone } = useStoreValue(cameraCheck, state => ({
    cameras: state.cameras,
    hasNone: state.error !== null,
    selectedCameraId: state.selectedCameraId,
  }));
  return (
    <div className="meetings-devices">
      {speaks && <Microphone />}
      {isSeen && (
        <DeviceField
          isKnown={hasNone}
          label={t('camera.select')}
          icon="camera"
          devices={cameras}
          chosenId={selectedCameraId}
          none={t('camera.noCameraFound')}
          onChoose={id => void cameraCheck.selectCamera(id)}
        />
      )}
      <Speaker />
      {speaks && <DeviceNotes of="microphone" />}
      <DeviceNotes of="speaker" />
    </div>
  );
}

interface DeviceFieldProps extends ComponentProps<typeof DeviceSelect> {
  /** Nobody is told that a device is missing before it was looked for. */
  isKnown: boolean;
}

const DeviceField = ({ isKnown, none, ...device }: DeviceFieldProps) => (
  <Field label={device.label}>
    <DeviceSelect {...device} none={isKnown ? none : '…'} />
  </Field>
);

function Microphone() {
  const { t } = useTranslation('meetings');
  const { t: tFirst } = useTranslation('firstLaunch');
  const { isKnown, devices, selectedId, isTesting, isAllowed, isAsking } = useStoreValue(voiceDeviceService, state => ({
    isKnown: state.setupStatus !== 'idle',
    devices: state.inputDevices,
    selectedId: state.selectedInputId,
    isTesting: state.microphoneTestActive,
    isAllowed: state.permission === 'granted',
    isAsking: state.isLoading,
  }));
  const test = () =>
    voiceDeviceService.startMicrophoneTest(microphoneProcessingService.createMicrophoneTestConstraints());
  return (
    <div>
      <DeviceField
        isKnown={isKnown}
        label={tFirst('audioVideo.microphone')}
        icon="microphone"
        devices={devices}
        chosenId={selectedId}
        none={tFirst('audioVideo.noMicrophoneFound')}
        onChoose={id => void voiceDeviceService.selectInput(id)}
      />
      {isTesting ? (
        <div className="meetings-level">
          <Level label={t('entry.levelAria')} />
          <Button kind="quiet" size="s" onClick={voiceDeviceService.stopMicrophoneTest}>
            {t('entry.stop')}
          </Button>
        </div>
      ) : isAllowed || !isKnown ? (
        <Button kind="quiet" size="s" icon="playTriangle" disabled={!devices.length} onClick={() => void test()}>
          {tFirst('audioVideo.testMicrophone')}
        </Button>
      ) : (
        <Button
          kind="quiet"
          size="s"
          icon="microphone"
          busy={isAsking}
          onClick={() => void voiceDeviceService.refresh(true)}
        >
          {tFirst('audioVideo.enableMicrophone')}
        </Button>
      )}
    </div>
  );
}

/** Draws alone: it moves twenty times a second. */
const Level = ({ label }: { label: string }) => (
  <Progress label={label} value={useStoreValue(voiceDeviceService, state => state.microphoneLevel)} />
);

function Speaker() {
  const { t } = useTranslation('firstLaunch');
  const { isKnown, devices, selectedId, isTesting } = useStoreValue(voiceDeviceService, state => ({
    isKnown: state.setupStatus !== 'idle',
    devices: state.outputDevices,
    selectedId: state.selectedOutputId,
    isTesting: state.outputTestActive,
  }));
  return (
    <div>
      <DeviceField
        isKnown={isKnown}
        label={t('audioVideo.speaker')}
        icon="headphones"
        devices={devices}
        chosenId={selectedId}
        none={t('audioVideo.noOutputFound')}
        onChoose={id => voiceDeviceService.selectOutput(id, { notifyConsumers: false })}
      />
      <Button
        kind="quiet"
        size="s"
        icon="playTriangle"
        busy={isTesting}
        onClick={() => void voiceDeviceService.testOutput()}
      >
        {t('audioVideo.testSpeakers')}
      </Button>
    </div>
  );
}
