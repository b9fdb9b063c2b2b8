/*
 * Shows the facts of one crash record in a dialog and offers the ways on from there. It keeps no
 * state: each button calls a callback, and the owner does the work and takes the dialog away.
 * Whether the record only suspects an unclean end decides both the description and whether an
 * error name is listed.
 */
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import '#i18n/locales/laterEnglish.ts';
import type { CrashRecord } from '#core/recovery/crashRecoveryStore.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import './CrashRecoveryDialog.css';

interface CrashRecoveryDialogProps {
  record: CrashRecord;
  /**
   * Closing the dialog calls this too, so dismissing it counts as continuing.
   */
  onContinue: () => void;
  onSafeMode: () => void;
  onExportLogs: () => void;
  /**
   * Called straight from the press. Nothing is confirmed here, so a question before the reset is
   * up to the owner.
   */
  onResetSettings: () => void;
}

/** Tells after a crash that all is well again, and what helps if it isn't. */
export function CrashRecoveryDialog(props: CrashRecoveryDialogProps) {
  const { record, onContinue, onSafeMode, onExportLogs, onResetSettings } = props;
  const { t } = useTranslation('errors');
  // Repeats the value in the tooltip attribute, so the whole text stays available where a row has
  // no room for it.
  const fact = (label: string, value: string) => ({ label, value: <span data-tooltip={value}>{value}</span> });
  return (
    <Dialog
      open
      onClose={onContinue}
      kicker={t('recovery.kicker')}
      title={t('recovery.title')}
      description={t(record.suspectedUncleanShutdown ? 'recovery.uncleanBody' : 'recovery.crashBody')}
      className="app-recovery"
      actions={
        <>
          <Button kind="primary" onClick={onContinue} data-dialog-initial-focus>
            {t('recovery.continue')}
          </Button>
          <Button onClick={onSafeMode}>{t('recovery.safeMode')}</Button>
          <Button onClick={onExportLogs}>{t('recovery.exportLogs')}</Button>
          <Button kind="quiet" onClick={onResetSettings}>
            {t('recovery.resetSettings')}
          </Button>
        </>
      }
    >
      <KeyValue
        rows={[
          fact(t('recovery.detected'), dateTimeService.formatCompactDateTime(record.timestamp)),
          // Of an end that nobody saw there is no error to name.
          ...(record.suspectedUncleanShutdown ? [] : [fact(t('recovery.type'), record.errorName)]),
          fact(t('recovery.logId'), record.logId),
        ]}
      />
      <p className="app-recovery-note">{t('recovery.footnote')}</p>
    </Dialog>
  );
}
