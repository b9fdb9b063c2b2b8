import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createBatch } from '#core/state/createBatch.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Who or what was there when the service began. */
export type Founder = 'FOUNDING_COMMUNITY' | 'FOUNDING_STREAMER';

interface BadgeRow {
  badge_code: string;
  subject_id: string;
}

const readFailed = failure('FOUNDING_BADGES_FAILED', 'Founding badges could not be read.');

export function createFoundingBadges({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /** Many badges appear together, so they are asked for together. */
  const find = createBatch(ids =>
    ask(
      getClient,
      client => client.from('founding_badges').select('badge_code, subject_id').in('subject_id', ids),
      readFailed,
      (rows: BadgeRow[]) => rows,
    ),
  );
  return {
    async lookupFoundingBadge(kind: Founder, subjectId: string): Promise<ServiceResult<boolean>> {
      const found = await find(subjectId);
      if (!found.ok) return found;
      return { ok: true, data: found.data.some(row => row.badge_code === kind && row.subject_id === subjectId) };
    },
  };
}

export const foundingBadges = createFoundingBadges(serviceBackend);
