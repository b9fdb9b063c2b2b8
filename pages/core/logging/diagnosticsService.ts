import type { AppConfiguration } from '../config/appConfiguration.ts';
import type { LogEntry } from './loggingService.ts';

export interface AppContext {
  activeView: string;
  activeCommunityId?: string | null;
  activeChannelId?: string | null;
  authState?: string;
}

export interface VoiceDiagnosticsSummary {
  status: string;
  participantCount: number;
  muted: boolean;
  deafened: boolean;
  screenSharing: boolean;
  connectionQuality: string;
  reconnectCount: number;
  joinFailureCount: number;
  deviceErrorCount: number;
  sessionDurationBucket: string;
}

export interface MeetingDiagnosticsSummary {
  phase: string;
  providerRegion: string;
  lastJoinLatencyBucket: string;
  reconnectCount: number;
  lastFailureDomain: string;
}

export type RecentError = Pick<LogEntry, 'id' | 'timestamp' | 'message' | 'source'>;

export interface DiagnosticsSnapshot {
  app: Pick<
    AppConfiguration,
    'name' | 'identifier' | 'version' | 'environment' | 'releaseChannel' | 'runtimeTarget' | 'dataSource'
  > & { buildDate: string; commitShort: string };
  runtime: {
    userAgent: string;
    platform: string;
    shellVersion: string | null;
    language: string;
    online: boolean;
    window: { width: number | null; height: number | null; focused: boolean };
  };
  serviceStatus: {
    realtimeStatus: string;
    supabaseStatus: 'mock' | 'configured' | 'not_configured';
    supabaseHost: string | null;
    liveKitStatus: 'configured' | 'not_configured';
    voiceStatus: string;
    voice: VoiceDiagnosticsSummary;
    meeting: MeetingDiagnosticsSummary;
    authState: string;
    activeView: string;
    activeCommunityId: string | null;
    activeChannelId: string | null;
    lastApiError: RecentError | null;
  };
  recentErrors: RecentError[];
}

export interface DiagnosticsExportPayload {
  schemaVersion: 1;
  createdAt: string;
  app: DiagnosticsSnapshot['app'];
  runtime: DiagnosticsSnapshot['runtime'];
  serviceStatus: Omit<DiagnosticsSnapshot['serviceStatus'], 'activeCommunityId' | 'activeChannelId'>;
  recentErrors: RecentError[];
  recentLogs: LogEntry[];
  note: string;
}

export interface DiagnosticsService {
  setRealtimeStatus(status: string): void;
  setAppContext(context: AppContext): void;
  /** Voice and meetings hand over where their summaries come from. */
  setVoiceSummary(read: () => VoiceDiagnosticsSummary): void;
  setMeetingSummary(read: () => MeetingDiagnosticsSummary): void;
  getSnapshot(): DiagnosticsSnapshot;
  /** Redacted. */
  createExportPayload(options?: { recentLogLimit?: number }): DiagnosticsExportPayload;
  exportDiagnostics(format?: 'json' | 'text', options?: { recentLogLimit?: number }): string;
}

export declare const diagnosticsService: DiagnosticsService;
