import { fileService } from '#chat/files/fileService.ts';
import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { fileTimeStamp } from '#core/download/offerDownload.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { FeedbackReport } from './feedbackReport.ts';

const mostLogs = 75;

/** Redacted as a whole: people pass it on by themselves, and may not see what an error carried along. */
function describe(feedback: FeedbackReport): unknown {
  const recentLogs = feedback.includeLogs ? loggingService.getRecentLogs(mostLogs) : [];
  const { app, serviceStatus, ...state } = diagnosticsService.createExportPayload({ recentLogLimit: 0 });
  const environments = {
    supabase: `${app.environment}:${serviceStatus.supabaseHost ?? 'not_configured'}`,
    liveKit: `${app.environment}:${serviceStatus.liveKitStatus}`,
  };
  return loggingService.redactDiagnosticsValue({
    createdAt: new Date().toISOString(),
    ...(feedback.includeDiagnostics && { ...state, app, serviceStatus, environments }),
    feedback,
    recentLogs,
  });
}

const write = (feedback: FeedbackReport) => JSON.stringify(describe(feedback), null, 2);

/** Puts together what helps to understand a problem. Nothing of it is sent: people copy or save it. */
export const supportDiagnosticsService = {
  copyReport: (feedback: FeedbackReport): Promise<ServiceResult> => clipboardService.copyText(write(feedback)),
  exportSupportDiagnostics: (feedback: FeedbackReport) =>
    fileService.saveText(`zuvan-support-diagnostics-${fileTimeStamp()}.json`, write(feedback)),
};
