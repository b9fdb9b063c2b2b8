import { useState } from 'react';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

const loadBanner = async () => (await import('./recovery/SafeModeBanner.tsx')).SafeModeBanner;
const loadDialog = async () => (await import('./recovery/CrashRecoveryDialog.tsx')).CrashRecoveryDialog;

/** What the application says after a crash and in safe mode. On most days nothing. */
export function RecoverySurfaces() {
  const { t } = useTranslation('common');
  const [state] = useState(safeModeService.getStartupState);
  const [record, setRecord] = useState(() =>
    // Safe mode says it all by itself.
    !state.active && crashRecoveryStore.shouldShowRecoveryDialog() ? crashRecoveryStore.getLastCrash() : null,
  );
  const sayDone = () => pushToast(t('status.success'), 'success');
  const resetSettings = () => {
    safeModeService.resetSettings();
    sayDone();
  };

  if (state.active) {
    const actions = {
      onResetSettings: resetSettings,
      onClearCache: () => void safeModeService.clearCache().then(sayDone),
      onExportLogs: () => void safeModeService.exportLogs(),
      onRestartNormally: safeModeService.restartNormally,
    };
    return <Lazy load={loadBanner} props={{ state, ...actions }} />;
  }
  if (!record) return null;
  const actions = {
    onContinue() {
      crashRecoveryStore.dismissRecoveryDialog();
      setRecord(null);
    },
    onSafeMode() {
      safeModeService.enableSafeMode('manual_flag');
      crashRecoveryStore.restartRenderer();
    },
    onExportLogs: () => void crashRecoveryStore.exportDiagnosticsFile(),
    onResetSettings: resetSettings,
  };
  return <Lazy load={loadDialog} props={{ record, ...actions }} />;
}
