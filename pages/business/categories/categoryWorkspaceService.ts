import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { id, instant, list, record, version } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type Fresh, toFresh } from '../contract/businessCalls.ts';
import { createMemberCalls } from '../contract/createMemberCalls.ts';
import { type CategoryChange, type CategoryDraft, categoryDraft, mostCategories } from './categoryRecords.ts';

const answered = { checkedAt: instant, expiresAt: instant };
const found = record({ ...answered, data: categoryDraft });
const receipt = record({
  data: record({
    organizationId: id,
    requestId: id,
    appliedVersion: version,
    createdCategoryIds: list(id, mostCategories),
  }),
});

const unreadable = failure('INVALID_RESPONSE', 'A reply about the categories of a business is about something else.');

/** The categories of a business while its team arranges them. Nobody else sees them. */
export function createCategoryWorkspaceService(backend: Pick<ServiceBackend, 'getClient'>, now = serverClock.now) {
  const call = createMemberCalls(backend);

  async function getWorkspace(organizationId: string): Promise<ServiceResult<Fresh<CategoryDraft>>> {
    const askedAt = now();
    const wanted = { target_organization_id: organizationId };
    const answer = await call('get_business_category_workspace_v1', wanted, found);
    if (!answer.ok) return answer;
    return answer.data.data.organizationId === organizationId ? toFresh(answer.data, askedAt, now) : unreadable;
  }

  return {
    getWorkspace,

    /**
     * Changes the draft that the person saw, and answers it as it is then. If somebody has changed it meanwhile, that
     * stays as it is.
     */
    async saveDraft(
      { organizationId, version }: CategoryDraft,
      change: CategoryChange,
      requestId: string,
    ): Promise<ServiceResult<Fresh<CategoryDraft>>> {
      const wanted = { target_organization_id: organizationId, target_expected_version: version };
      const answer = await call(
        'save_business_category_draft_v1',
        { ...wanted, target_changes: [change], target_request_id: requestId },
        receipt,
      );
      if (!answer.ok) return answer;
      const { data: applied } = answer.data;
      const isWanted =
        applied.requestId === requestId &&
        applied.organizationId === organizationId &&
        BigInt(applied.appliedVersion) === BigInt(version) + 1n &&
        applied.createdCategoryIds.join() === (change.kind === 'create_category' ? change.newCategoryId : '');
      return isWanted ? getWorkspace(organizationId) : unreadable;
    },
  };
}

export const categoryWorkspaceService = createCategoryWorkspaceService(serviceBackend);
