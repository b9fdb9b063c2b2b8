import { useEffect, useState } from 'react';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { themeService } from '#core/settings/themeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

const loadBanner = async () => (await import('./recovery/SafeModeBanner.tsx')).SafeModeBanner;
const loadQuestion = async () => (await import('./recovery/ResetSettingsQuestion.tsx')).ResetSettingsQuestion;
const loadDialog = async () => (await import('./recovery/CrashRecoveryDialog.tsx')).CrashRecoveryDialog;

/** What the application says after a crash and in safe mode. On most days nothing. */
export function RecoverySurfaces() {
  const { t } = useTranslation('common');
  const [state] = useState(safeModeService.getStartupState);
  const [record, setRecord] = useState(() =>
    !state.active && crashRecoveryStore.shouldShowRecoveryDialog() ? crashRecoveryStore.getLastCrash() : null,
  );
  const [isAsking, setAsking] = useState(false);
  const sayDone = () => pushToast(t('status.success'), 'success');
  const onResetSettings = () => setAsking(true);

  useEffect(() => {
    // Safe mode says it all by itself: the dialog would tell the same again after the next start.
    if (state.active) crashRecoveryStore.dismissRecoveryDialog();
  }, [state]);

  return (
    <>
      {state.active && (
        <Lazy
          load={loadBanner}
          props={{
            state,
            onResetSettings,
            onClearCache: () => void safeModeService.clearCache().then(sayDone),
            onExportLogs: () => void safeModeService.exportLogs(),
            onRestartNormally: safeModeService.restartNormally,
          }}
        />
      )}
      {record && (
        <Lazy
          load={loadDialog}
          props={{
            record,
            onContinue() {
              crashRecoveryStore.dismissRecoveryDialog();
              setRecord(null);
            },
            onSafeMode() {
              safeModeService.enableSafeMode('manual_flag');
              crashRecoveryStore.restartRenderer();
            },
            onExportLogs: () => void crashRecoveryStore.exportDiagnosticsFile(),
            onResetSettings,
          }}
        />
      )}
      {isAsking && (
        <Lazy
          load={loadQuestion}
          props={{
            onClose: () => setAsking(false),
            onConfirm() {
              setAsking(false);
              safeModeService.resetSettings();
              // The window follows everything else by itself.
              void themeService.applyInterfaceScale(1);
              sayDone();
            },
          }}
        />
      )}
    </>
  );
}
