/*
 * Files one report about a discussion entry and attaches to it what each reporter sent. The report
 * keeps the entry's version and evidence from the moment of the call, and its id links the intakes
 * to it.
 */
import type { Database } from '../../core/database.ts';
import {
  business_product_discussion_report_intakes,
  business_product_discussion_reports,
  describeEvidence,
} from '../../modules/business/discussionReports.ts';
import type { Entry } from '../../modules/business/discussions.ts';
import { digestOf } from '../../modules/business/replies.ts';

/**
 * One person's complaint. Without a time of its own it is inserted without one.
 */
interface Intake {
  readonly reporter_id: string;
  readonly reason: string;
  readonly details?: string;
  readonly created_at?: string;
}

/** Lets people have reported a question or a comment just as it is. */
export function reportEntry(db: Database, entry: Entry, intakes: readonly Intake[]): string {
  const { id: entryId, kind: entryKind, product_id: productId, original_reference: originalReference } = entry;
  // The first intake also dates the report, so the earliest belongs at the front. An empty list
  // still creates a report, with no intakes.
  const { id: report_id } = db(business_product_discussion_reports).insert({
    entry_id: entryId,
    entry_version: entry.version,
    evidence: describeEvidence(entry),
    target: { entryKind, entryId, entryVersion: String(entry.version), productId, originalReference },
    ...(intakes[0]?.created_at && { created_at: intakes[0].created_at }),
  });
  for (const intake of intakes) {
    const sent = { request_id: crypto.randomUUID(), context_digest: digestOf(intake.reason) };
    // Later spreads win: the empty details apply only if the intake brings none.
    db(business_product_discussion_report_intakes).insert({ report_id, details: '', ...sent, ...intake });
  }
  return report_id;
}
