/*
 * Shows a snapshot of the application's state as rows of names and values, and lets the person
 * copy, save or refresh it. The snapshot lives in state and changes only through the refresh
 * button. Copying and saving don't use it: they ask their services anew, so what they give can be
 * later than what is on the screen.
 */
import { useState } from 'react';
import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { supportDiagnosticsService } from '#support/report/supportDiagnosticsService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';

/** The report that a file of diagnostics carries when nobody has written one. */
const DIAGNOSTICS_EXPORT_FEEDBACK = {
  issueType: 'other',
  title: 'Corvela diagnostics',
  description: 'User-requested diagnostics export.',
  includeDiagnostics: true,
  includeLogs: true,
} as const;

/** How the application stood when the page was opened. Nothing leaves the device until the person copies or saves it. */
export function DiagnosticsSnapshot() {
  const { t } = useSettingsTranslation();
  // The function is passed uncalled, so React takes the snapshot on the first render and not again
  // on later ones.
  const [{ app, runtime, serviceStatus, recentErrors }, setSnapshot] = useState(diagnosticsService.getSnapshot);
  const { width, height, focused } = runtime.window;
  const place = t(focused ? 'diagnostics.focused' : 'diagnostics.background');

  async function copy() {
    // The export is built at the press and asks for at most 75 recent log entries.
    await copyWithNotice(diagnosticsService.exportDiagnostics('json', { recentLogLimit: 75 }), t('diagnostics.copied'));
  }
  async function save() {
    const answer = await supportDiagnosticsService.exportSupportDiagnostics(DIAGNOSTICS_EXPORT_FEEDBACK);
    // A failed answer is told apart first, since canceled is looked at only on one that is ok.
    // Closing the save dialog is thus a plain notice and no error.
    if (!answer.ok) pushToast(t('error.ipcUnavailable'), 'error');
    else if (answer.canceled) pushToast(t('diagnostics.exportCanceled'), 'info');
    else pushToast(t('diagnostics.saved'), 'success');
  }

  // Whoever opens this page wants to read the log.
  const logged = serviceStatus.lastApiError;
  // Each key is also the end of a text key, diagnostics.metric.<name>, so a new fact needs its
  // translation too. The order here is the order of the rows. A window of 1280 by 720 reads
  // "1280×720 / " and then the focus text; an unknown side becomes "?".
  const facts = {
    version: `${app.version} / ${app.releaseChannel}`,
    build: `${app.commitShort} / ${app.buildDate}`,
    environment: app.environment,
    platform: runtime.platform,
    electron: runtime.shellVersion ?? t('diagnostics.browserFallback'),
    window: `${width ?? '?'}×${height ?? '?'} / ${place}`,
    dataSource: app.dataSource,
    auth: serviceStatus.authState,
    supabaseHost: serviceStatus.supabaseHost ?? t('diagnostics.notConfigured'),
    supabase: serviceStatus.supabaseStatus,
    realtime: serviceStatus.realtimeStatus,
    livekit: serviceStatus.liveKitStatus,
    voice: serviceStatus.voiceStatus,
    currentView: serviceStatus.activeView,
    recentErrors: recentErrors.length,
    lastApiError: logged?.message ?? t('diagnostics.none'),
  };
  return (
    <section id="diagnostics-snapshot" aria-label={t('diagnostics.snapshotAria')}>
      <h3>{t('diagnostics.snapshotTitle')}</h3>
      <p>{t('diagnostics.privacyNote')}</p>
      <KeyValue
        rows={Object.entries(facts).map(([name, value]) => ({
          label: t(`diagnostics.metric.${name as keyof typeof facts}`),
          value,
        }))}
      />
      <div className="settings-actions">
        <Button icon="copy" onClick={() => void copy()}>
          {t('diagnostics.copy')}
        </Button>
        <Button icon="download" onClick={() => void save()}>
          {t('diagnostics.export')}
        </Button>
        <Button icon="refresh" onClick={() => setSnapshot(diagnosticsService.getSnapshot())}>
          {t('common.refresh')}
        </Button>
      </div>
    </section>
  );
}
