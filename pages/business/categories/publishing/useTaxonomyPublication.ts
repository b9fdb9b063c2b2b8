import { useState } from 'react';
import { keepRequestId } from '#core/backend/keepRequestId.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useFresh } from '../../contract/useFresh.ts';
import { type CategoryStanding, categoryPublishingService } from '../categoryPublishingService.ts';
import type { CategoryRevision } from '../categoryRecords.ts';

export type TaxonomyPublicationView = ReturnType<typeof useTaxonomyPublication>;

/** How far the categories of a business are, and the next step. */
export function useTaxonomyPublication(organizationId: string) {
  const loaded = useFresh(organizationId, () => categoryPublishingService.getEditor(organizationId), { isKept: true });
  const [attempt] = useState(keepRequestId);
  const [isBusy, setBusy] = useState(false);

  async function write(wish: unknown, act: (requestId: string) => Promise<ServiceResult>): Promise<ServiceResult> {
    setBusy(true);
    const answer = await attempt(JSON.stringify(wish), act);
    setBusy(false);
    loaded.reload();
    return answer;
  }
  return {
    loaded,
    isBusy,
    submit: (seen: CategoryStanding) =>
      write(['submit', seen.draft.sourceDraftDigest], requestId => categoryPublishingService.submit(seen, requestId)),
    publish: (seen: CategoryStanding, revision: CategoryRevision) =>
      write(['publish', revision.revisionId, seen.publication], requestId =>
        categoryPublishingService.publish(seen, revision, requestId),
      ),
  };
}
