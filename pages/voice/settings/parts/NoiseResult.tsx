import { useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { audioQualityProfileStore } from '../../audio/audioQualityProfile.ts';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import type { ReportedProcessing } from '../../devices/voiceDeviceState.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { noiseNames } from '../../noise/noiseNames.ts';
import type { NoiseMode, NoiseShieldSnapshot } from '../../noise/noiseShieldState.ts';
import { noiseShieldActions } from '../../rooms/noiseShieldActions.ts';
import { NoiseShieldDiagnostics } from './NoiseShieldDiagnostics.tsx';
import '../../statistics/measurements.css';

/** What the microphone itself reports, in a test or in a call. Undefined where it is closed or says nothing. */
function readUse(noise: NoiseShieldSnapshot, tested: ReportedProcessing | null): NoiseMode | undefined {
  const isNative = tested?.noiseSuppression;
  if (typeof isNative === 'boolean') return isNative ? 'standard' : 'off';
  if (tested) return undefined;
  return noise.lastAppliedAt && noise.appliedSettings.noiseSuppression !== null ? noise.appliedMode : undefined;
}

function explain(noise: NoiseShieldSnapshot, used: NoiseMode | undefined, isTested: boolean, isMusic: boolean) {
  if (!isTested && noise.status === 'failed') return 'voice.noiseFailed';
  if (!isTested && !noise.lastAppliedAt) return isMusic ? 'voice.noiseMusic' : 'voice.noiseIdle';
  if (!used) return 'voice.noiseUnconfirmed';
  return used === noise.requestedMode ? undefined : 'voice.noiseDiffers';
}

/** Whether the noise reduction that somebody has chosen is the one that runs. */
export function NoiseResult() {
  const { t } = useSettingsTranslation();
  const { t: tVoice } = useTranslation('voice');
  const { t: tCommon } = useTranslation('common');
  const { retry } = useShell().use(noiseShieldActions);
  const [isOpen, setOpen] = useState(false);
  const noise = useStoreValue(microphoneProcessingService);
  const { tested, permission } = useStoreValue(voiceDeviceService, state => ({
    tested: state.microphoneTestActive ? state.microphoneTestProcessing : null,
    permission: state.permission,
  }));
  const isMusic = useStoreValue(audioQualityProfileStore, ({ profile }) => profile === 'music');
  const used = readUse(noise, tested);
  const reason = explain(noise, used, tested !== null, isMusic);
  return (
    <div className="voice-measurements">
      <KeyValue
        rows={[
          { label: t('voice.noiseChosen'), value: tVoice(noiseNames[noise.requestedMode]) },
          { label: t('voice.noiseInUse'), value: used ? tVoice(noiseNames[used]) : '–' },
        ]}
      />
      {permission === 'denied' ? (
        <p role="status">{tVoice('device.devicePermissionDenied')}</p>
      ) : (
        reason && <p role="status">{t(reason)}</p>
      )}
      {reason === 'voice.noiseFailed' && permission === 'granted' && (
        <Button onClick={retry}>{tCommon('action.tryAgain')}</Button>
      )}
      <Disclosure onToggle={({ currentTarget }) => setOpen(currentTarget.open)} heading={t('voice.noiseDetails')}>
        {isOpen && <NoiseShieldDiagnostics />}
        <p>{t('voice.noiseDetailsHint')}</p>
      </Disclosure>
    </div>
  );
}
