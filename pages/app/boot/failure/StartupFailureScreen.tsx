/*
 * Draws the card for a failed start from its props and keeps no state of its own. The error is
 * reduced to a reason by classifyStartupError, and the texts come from the startup catalogue,
 * which works without the loaded languages. The attempt decides what the large button does; the
 * busy mark, the copy label and the status line follow the values its owner changes after a press.
 */
import type { CrashRecord } from '#core/recovery/crashRecoveryStore.ts';
import { Button } from '#ui/controls/Button.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { StartupCard } from '../card/StartupCard.tsx';
import { classifyStartupError } from './classifyStartupError.ts';
import { type CopyingOutcome, startupText } from './startupTexts.ts';
import './StartupFailureScreen.css';

interface StartupFailureScreenProps {
  /**
   * Serves only to pick the reason text. Its own message isn't shown.
   */
  error: unknown;
  /** How often this window has failed to start. */
  attempt: number;
  /**
   * Changes the label of the copy button. The status line depends on actionMessage instead.
   */
  copied: boolean;
  retrying: boolean;
  actionMessage: CopyingOutcome | null;
  /**
   * While this is null the row for the record shows a dash.
   */
  recoveryRecord: CrashRecord | null;
  onRestart: () => void;
  onOpenSafeMode: () => void;
  /**
   * Shared by the copy button and the support link in the note.
   */
  onCopyDiagnostics: () => void;
}

/** Says what stopped the start, that nothing is lost, and what to do. Works without settings, languages and backend. */
export function StartupFailureScreen(props: StartupFailureScreenProps) {
  const { error, attempt, copied, retrying, actionMessage, recoveryRecord } = props;
  const { onRestart, onOpenSafeMode, onCopyDiagnostics } = props;
  const t = startupText;
  // The first failure counts as 1 and gets a plain restart. From 2 on the large button opens safe
  // mode, which the smaller button beside it offers in both cases.
  const hasRetried = attempt >= 2;
  return (
    <StartupCard
      icon="alert"
      tone="danger"
      className="startup-error-screen"
      data-startup-layout="CLOSED_LOCAL"
      title={t('startup.failureTitle')}
      titleId="startup-error-title"
    >
      <p>{t('startup.failureBody')}</p>
      <div className="app-failure-facts">
        <KeyValue
          rows={[
            { label: t('startup.reasonLabel'), value: t(`startup.reason.${classifyStartupError(error)}`) },
            { label: t('startup.recordLabel'), value: shortenRecordId(recoveryRecord?.logId) },
          ]}
        />
      </div>
      <div className="app-startup-actions">
        <Button
          kind="primary"
          size="l"
          className="startup-error-primary"
          busy={retrying}
          onClick={hasRetried ? onOpenSafeMode : onRestart}
        >
          {t(hasRetried ? 'startup.retryAgain' : 'startup.retry')}
        </Button>
        <Button onClick={onOpenSafeMode}>{t('startup.safeModeShort')}</Button>
        <Button onClick={onCopyDiagnostics}>{t(copied ? 'startup.recordCopied' : 'startup.copyRecord')}</Button>
      </div>
      <p className="app-startup-note">
        {t('startup.supportBefore')}
        <button type="button" className="app-failure-support" onClick={onCopyDiagnostics}>
          {t('startup.supportLink')}
        </button>
        {t('startup.supportAfter')}
      </p>
      {actionMessage && (
        <p role="status" className="app-failure-outcome" data-failed={actionMessage === 'startup.copyFailed'}>
          {t(actionMessage)}
        </p>
      )}
    </StartupCard>
  );
}

/**
 * A missing or blank id gives a dash, and up to 12 characters stay whole. Longer ones keep the
 * first 8 and the last 4: 'abcdefghijklmnop' becomes 'abcdefgh…mnop'.
 */
function shortenRecordId(id = ''): string {
  const text = id.trim();
  if (!text) return '—';
  return text.length > 12 ? `${text.slice(0, 8)}…${text.slice(-4)}` : text;
}
