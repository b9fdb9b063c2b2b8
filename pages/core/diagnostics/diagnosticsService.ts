import { type AppConfiguration, appConfiguration } from '../config/appConfiguration.ts';
import { type LogEntry, loggingService } from '../logging/loggingService.ts';
import { redactDiagnosticsValue } from '../logging/redaction.ts';
import { describeApp, describeRuntime, describeServices } from './text/surroundings.ts';
import { writeDiagnosticsText } from './text/writeDiagnosticsText.ts';

interface AppContext {
  activeView: string;
  activeCommunityId?: string | null;
  activeChannelId?: string | null;
  authState?: string;
}

export interface VoiceDiagnosticsSummary {
  status: string;
  connected: boolean;
  participantCount: number;
  muted: boolean;
  deafened: boolean;
  screenSharing: boolean;
  remoteScreenShareCount: number;
  lastErrorCode: string | null;
  connectionQuality: string;
  reconnectCount: number;
  joinAttemptCount: number;
  joinFailureCount: number;
  deviceErrorCount: number;
  sessionDurationBucket: string;
}

interface MeetingDiagnosticsSummary {
  phase: string;
  providerRegion: string;
  lastJoinLatencyBucket: string;
  reconnectCount: number;
  lastFailureDomain: string;
}

type RecentError = Pick<LogEntry, 'id' | 'timestamp' | 'message' | 'source'>;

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

const note =
  'Redacted Corvela diagnostics created by explicit user action. Meeting evidence is local, ephemeral, and aggregate-only. Passwords, tokens, cookies, authorization headers, service-role keys, private keys, LiveKit secrets, room/session identities, media, transcripts, and private message content fields are excluded.';

const apiWords = /api|supabase|network|auth|storage|realtime/i;

const idleVoice: VoiceDiagnosticsSummary = {
  status: 'idle',
  connected: false,
  participantCount: 0,
  muted: false,
  deafened: false,
  screenSharing: false,
  remoteScreenShareCount: 0,
  lastErrorCode: null,
  connectionQuality: 'unknown',
  reconnectCount: 0,
  joinAttemptCount: 0,
  joinFailureCount: 0,
  deviceErrorCount: 0,
  sessionDurationBucket: 'none',
};

const idleMeeting: MeetingDiagnosticsSummary = {
  phase: 'idle',
  providerRegion: 'unknown',
  lastJoinLatencyBucket: 'none',
  reconnectCount: 0,
  lastFailureDomain: 'none',
};

export function createDiagnosticsService(configuration: AppConfiguration): DiagnosticsService {
  let realtimeStatus = 'unknown';
  let context = {
    authState: 'signed_out',
    activeView: 'startup',
    activeCommunityId: null as string | null,
    activeChannelId: null as string | null,
  };
  let readVoice = () => idleVoice;
  let readMeeting = () => idleMeeting;

  function getSnapshot(): DiagnosticsSnapshot {
    const voice = readVoice();
    const recentErrors = listRecentErrors();
    return {
      app: describeApp(configuration),
      runtime: describeRuntime(),
      serviceStatus: {
        realtimeStatus,
        ...describeServices(configuration),
        voiceStatus: voice.status,
        voice,
        meeting: readMeeting(),
        ...context,
        lastApiError: recentErrors.find(({ source, message }) => apiWords.test(`${source} ${message}`)) ?? null,
      },
      recentErrors,
    };
  }

  function createExportPayload({ recentLogLimit = 75 } = {}): DiagnosticsExportPayload {
    const { serviceStatus, ...snapshot } = getSnapshot();
    const { activeCommunityId, activeChannelId, ...shared } = serviceStatus;
    const payload: DiagnosticsExportPayload = {
      schemaVersion: 1,
      createdAt: new Date().toISOString(),
      ...snapshot,
      serviceStatus: shared,
      recentLogs: loggingService.getRecentLogs(recentLogLimit),
      note,
    };
    return redactDiagnosticsValue(payload) as DiagnosticsExportPayload;
  }

  return {
    setRealtimeStatus(status) {
      realtimeStatus = status;
    },
    setAppContext({ activeView, activeCommunityId = null, activeChannelId = null, authState = context.authState }) {
      context = { authState, activeView, activeCommunityId, activeChannelId };
    },
    setVoiceSummary(read) {
      readVoice = read;
    },
    setMeetingSummary(read) {
      readMeeting = read;
    },
    getSnapshot,
    createExportPayload,
    exportDiagnostics(format = 'json', options = {}) {
      const payload = createExportPayload(options);
      return format === 'text' ? writeDiagnosticsText(payload) : JSON.stringify(payload, null, 2);
    },
  };
}

export const diagnosticsService = createDiagnosticsService(appConfiguration);

function listRecentErrors(): RecentError[] {
  const errors = loggingService.getRecentLogs(100).filter(({ level }) => level === 'error');
  return errors
    .slice(-20)
    .reverse()
    .map(({ id, timestamp, message, source }) => ({ id, timestamp, message, ...(source && { source }) }));
}
