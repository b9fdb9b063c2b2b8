/*
 * Reports the latest analysis of an application. A run stores only which snapshot it looked at and
 * when it began; its status and findings are worked out on every read.
 */
import type { Database } from '../../core/database.ts';
import { id, now, table, uuid } from '../../core/schema.ts';
import { fingerprint } from '../../core/secrets.ts';
import { type ProgramContent, program_snapshots } from './programApplications.ts';

/** Operators may ask what an application lacks. Here a few simple looks at it take the place of a model. */
export const program_analyses = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  snapshot_id: uuid,
  created_at: now,
});

/** In milliseconds: an answer is never there at once. */
const duration = 1_000;

/**
 * An application with neither a profile nor a price gets both sentences; a complete one gets an
 * empty list.
 */
const missingIn = ({ socialProfiles, initialOffer }: ProgramContent): string[] => [
  ...(socialProfiles.length ? [] : ['No social profile is named.']),
  ...(initialOffer ? [] : ['No price is proposed.']),
];

export function describeAnalysis(db: Database, application_id: string) {
  const run = db(program_analyses).where({ application_id }).at(-1);
  if (!run) return null;
  // The snapshot is the one named by the run, so what the applicant tells later doesn't change
  // this analysis.
  const { content } = db(program_snapshots).need(run.snapshot_id);
  // A run is 'queued' with no output at 999 ms and 'succeeded' from 1,000 ms on.
  const isDone = Date.parse(run.created_at) + duration <= Date.now();
  return {
    runId: run.id,
    snapshotId: run.snapshot_id,
    status: isDone ? 'succeeded' : 'queued',
    errorCode: null,
    promptVersion: '1',
    schemaVersion: '1',
    snapshotDigest: fingerprint(JSON.stringify(content)),
    output: isDone
      ? {
          schemaVersion: 1,
          recommendation: 'manual_review',
          missingEvidence: missingIn(content),
          summary: `${content.displayName}: ${content.introduction}`,
          uncertainties: ['Nobody has checked what the applicant says.'],
          provenance: ['applicant_declaration', 'no_verified_evidence'],
        }
      : null,
  };
}
