import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { reportService } from './reportService.ts';
import { findReported } from './safetyReport.ts';

/** Whom reports are about, by the ids of the reports: that is all that the log of a community keeps of them. */
export const reportedPeople = kept('reportedPeople', () => {
  const { getSnapshot, subscribe, update } = createStore<ReadonlyMap<string, string>>(new Map());
  const asked = new Set<string>();
  const reading = new Set<string>();

  async function read(communityId: string): Promise<void> {
    reading.add(communityId);
    const answer = await reportService.listCommunityReports(communityId);
    reading.delete(communityId);
    // The next look asks again.
    if (!answer.ok) return asked.clear();
    const found = answer.data.flatMap(report => {
      const person = findReported(report);
      return person ? [[report.id, person] as const] : [];
    });
    update(known => new Map([...known, ...found]));
  }

  return {
    getSnapshot,
    subscribe,
    /** Finds out about a report, once. Those of one community are read together. */
    look(communityId: string, reportId: string): void {
      if (asked.has(reportId)) return;
      asked.add(reportId);
      if (!reading.has(communityId)) void read(communityId);
    },
  };
});
