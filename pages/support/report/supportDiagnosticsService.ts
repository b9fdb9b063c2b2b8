import { fileService } from '#chat/files/fileService.ts';
import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { fileTimeStamp, offerDownload } from '#core/download/offerDownload.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { SupportFeedback } from './supportFeedback.ts';

const mostLogs = 75;

/** For whoever gets the file. */
const note =
  'Corvela support diagnostics are included only after explicit user action and are redacted by loggingService. Meeting evidence is aggregate-only and must not include room/session identities, media, captions, chat content, passwords, tokens, cookies, authorization headers, privileged server keys, or private secrets.';

/** Redacted as a whole: people pass it on by themselves, and may not see what an error carried along. */
function createDiagnosticsPayload(feedback: SupportFeedback): unknown {
  const createdAt = new Date().toISOString();
  const recentLogs = feedback.includeLogs ? loggingService.getRecentLogs(mostLogs) : [];
  if (!feedback.includeDiagnostics) return loggingService.redactDiagnosticsValue({ createdAt, feedback, recentLogs });
  const { app, runtime, serviceStatus, recentErrors } = diagnosticsService.getSnapshot();
  const environments = {
    supabase: `${app.environment}:${serviceStatus.supabaseHost ?? 'not_configured'}`,
    liveKit: `${app.environment}:${serviceStatus.liveKitStatus}`,
  };
  const state = { app, runtime, serviceStatus, recentErrors, environments };
  return loggingService.redactDiagnosticsValue({ createdAt, ...state, feedback, recentLogs, note });
}

const createReportText = (feedback: SupportFeedback) => JSON.stringify(createDiagnosticsPayload(feedback), null, 2);

/** Puts together what helps to understand a problem. Nothing of it is sent: people copy or save it. */
export const supportDiagnosticsService = {
  copyReport: (feedback: SupportFeedback): Promise<ServiceResult> =>
    clipboardService.copyText(createReportText(feedback)),
  /** A download stands in where the host can't save: people need this file when things are broken. */
  async exportSupportDiagnostics(feedback: SupportFeedback): ReturnType<typeof fileService.saveText> {
    const fileName = `zuvan-support-diagnostics-${fileTimeStamp()}.json`;
    const text = createReportText({ ...feedback, includeDiagnostics: true });
    const saved = await fileService.saveText(fileName, text).catch(() => undefined);
    if (saved?.ok) return saved;
    return offerDownload(fileName, text)
      ? { ok: true, canceled: false }
      : { ok: false, reason: 'Browser download fallback is unavailable in this runtime.' };
  },
};
