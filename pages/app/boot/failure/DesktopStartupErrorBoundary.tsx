/*
 * Catches errors from rendering the tree below, records them and shows the failure screen in its
 * place. React first asks for the new state, which is filled with what was stored before this
 * crash. Then componentDidCatch logs the error, counts the attempt, stores the crash and puts the
 * fresh values into the state. The buttons of the screen come back here to restart, to enter safe
 * mode or to copy the diagnostics.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { loggingService } from '#core/logging/loggingService.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { type CrashRecord, crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { StartupFailureScreen } from './StartupFailureScreen.tsx';
import { incrementStartupFailureAttempt, readStartupFailureAttempt } from './startupFailureAttempt.ts';
import type { CopyingOutcome } from './startupTexts.ts';

interface Failure {
  error: unknown;
  attempt: number;
  /**
   * Holds an earlier crash, if one is stored, until componentDidCatch has recorded this one.
   */
  recoveryRecord: CrashRecord | null;
  copied: boolean;
  retrying: boolean;
  actionMessage: CopyingOutcome | null;
}

/** Whatever raises while the page renders ends here: it is recorded, and only a reload leads out. */
export class DesktopStartupErrorBoundary extends Component<{ children: ReactNode }, { failure: Failure | null }> {
  override state: { failure: Failure | null } = { failure: null };

  /**
   * Belongs to the render phase, so it reads and leaves the counting to componentDidCatch. On the
   * first failure the attempt is 0 here and 1 right after.
   */
  static getDerivedStateFromError(error: unknown): { failure: Failure } {
    return {
      failure: {
        error,
        attempt: readStartupFailureAttempt(),
        recoveryRecord: crashRecoveryStore.getLastCrash(),
        copied: false,
        retrying: false,
        actionMessage: null,
      },
    };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    runtimeTelemetry.recordFailure({
      surface: 'desktop_startup',
      operation: 'renderer_startup',
      requestId: crypto.randomUUID(),
      errorCategory: 'INTERNAL',
    });
    const context = { source: 'DesktopStartupErrorBoundary', ...(componentStack && { componentStack }) };
    // The logged entry goes into the crash record below, so this call has to come before
    // recordCrash.
    const entry = loggingService.captureException(error, context);
    crashReporterService.captureException(error, context);
    this.change({
      attempt: incrementStartupFailureAttempt(),
      recoveryRecord: crashRecoveryStore.recordCrash(error, entry),
    });
    safeModeService.recordStartupCrash();
  }

  change(changes: Partial<Failure>): void {
    // Merges into the newest state, so a copy that finishes late keeps the other fields. Without a
    // failure the state stays null.
    this.setState(({ failure }) => ({ failure: failure && { ...failure, ...changes } }));
  }

  restart = (): void => {
    this.change({ retrying: true });
    crashRecoveryStore.restartRenderer();
  };

  openSafeMode = (): void => {
    // Has to come before the restart, since only what is stored reaches the next page.
    safeModeService.enableSafeMode('manual_flag');
    crashRecoveryStore.restartRenderer();
  };

  copyDiagnostics = async (): Promise<void> => {
    // A refused copy arrives as ok being false. It shows the failure message and also takes back
    // the label of an earlier success.
    const { ok } = await clipboardService.copyText(crashRecoveryStore.getDiagnosticsText());
    this.change({ copied: ok, actionMessage: ok ? 'startup.detailsCopied' : 'startup.copyFailed' });
  };

  override render(): ReactNode {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    return (
      <StartupFailureScreen
        {...failure}
        onRestart={this.restart}
        onOpenSafeMode={this.openSafeMode}
        onCopyDiagnostics={this.copyDiagnostics}
      />
    );
  }
}
