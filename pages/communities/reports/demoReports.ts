import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { DemoAuditLog } from '../audit/demoAuditLog.ts';
import type { ReportService } from './reportService.ts';
import { canDecide, describeReport, type SafetyReport } from './safetyReport.ts';

const mostAtOnce = 5;
const pauseMs = 10 * 60_000;
const tooMany = failure('RATE_LIMITED', 'Too many reports were submitted at once.');
const invalid = failure('VALIDATION_ERROR', 'A report needs a community of the demo.');
const unknown = failure('NOT_FOUND', 'This report is not known here.');
const isFinal = failure('REPORT_TRANSITION_INVALID', 'This report has been decided.');

/** With the demo data, reports are kept until the page ends. */
export function createDemoReports(log: Pick<DemoAuditLog, 'append'>): ReportService {
  const reports = createStore<readonly SafetyReport[]>([]);
  return {
    async submitReport({ communityId, targetId, description, ...report }) {
      if (!communityId || !targetId) return invalid;
      const recent = reports.getSnapshot().filter(({ createdAt }) => Date.parse(createdAt) > Date.now() - pauseMs);
      if (recent.length >= mostAtOnce) return tooMany;
      const told: SafetyReport = {
        ...report,
        communityId,
        targetId,
        description: describeReport(description),
        id: `local-report-${crypto.randomUUID()}`,
        isPrivate: false,
        status: 'open',
        createdAt: new Date().toISOString(),
      };
      reports.update(all => [told, ...all]);
      return { ok: true, data: undefined };
    },
    listCommunityReports: async communityId => ({
      ok: true,
      data: reports.getSnapshot().filter(report => report.communityId === communityId),
    }),
    async updateReportStatus(id, status, reason) {
      const report = reports.getSnapshot().find(one => one.id === id);
      if (!report) return unknown;
      if (!canDecide(report.status, status)) return isFinal;
      const decided = { ...report, status };
      reports.update(all => all.map(one => (one.id === id ? decided : one)));
      const { communityId } = report;
      log.append({ communityId, actionType: 'moderation_action', targetType: 'report', targetId: id, reason });
      return { ok: true, data: decided };
    },
    subscribe: (_communityId, onChange) => reports.subscribe(onChange),
  };
}
