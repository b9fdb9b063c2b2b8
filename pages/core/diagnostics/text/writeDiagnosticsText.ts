import { loggingService } from '../../logging/loggingService.ts';
import type { DiagnosticsExportPayload } from '../diagnosticsService.ts';

/** The redacted payload as people read it, one fact a line. */
export function writeDiagnosticsText(payload: DiagnosticsExportPayload): string {
  const { app, runtime, serviceStatus, recentErrors, recentLogs } = payload;
  const { voice, meeting } = serviceStatus;
  const errors = recentErrors.map(({ timestamp, source = 'client', message }) => `${timestamp} [${source}] ${message}`);
  return [
    'Corvela diagnostics',
    `Created: ${payload.createdAt}`,
    `Version: ${app.version}`,
    `Release channel: ${app.releaseChannel}`,
    `Environment: ${app.environment}`,
    `Platform: ${runtime.platform}`,
    `Desktop shell: ${runtime.shellVersion ?? 'browser fallback'}`,
    `Current view: ${serviceStatus.activeView}`,
    `Supabase: ${serviceStatus.supabaseStatus}`,
    `Realtime: ${serviceStatus.realtimeStatus}`,
    `LiveKit: ${serviceStatus.liveKitStatus}`,
    `Voice: ${serviceStatus.voiceStatus}`,
    `Voice quality: ${voice.connectionQuality}`,
    `Voice reconnects: ${voice.reconnectCount}`,
    `Voice device errors: ${voice.deviceErrorCount}`,
    `Meeting phase: ${meeting.phase}`,
    `Meeting provider region: ${meeting.providerRegion}`,
    `Meeting join latency: ${meeting.lastJoinLatencyBucket}`,
    `Meeting reconnects: ${meeting.reconnectCount}`,
    `Meeting last failure domain: ${meeting.lastFailureDomain}`,
    '',
    'Recent errors:',
    ...(errors.length ? errors : ['None']),
    '',
    'Recent redacted logs:',
    loggingService.exportLogs('text', recentLogs.length) || 'None',
    '',
    payload.note,
  ].join('\n');
}
