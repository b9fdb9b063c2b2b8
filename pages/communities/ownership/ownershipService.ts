import { ask } from '#core/backend/ask.ts';
import { callRpcAsSessionUser } from '#core/backend/callRpcAsSessionUser.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';

interface Transfer {
  readonly communityId: string;
  readonly newOwnerId: string;
  /** The community's name, as the owner has typed it. */
  readonly confirmation: string;
  /** Kept in the log of the community. */
  readonly reason: string;
}

/** A backend that answers no time has done nothing. */
type Done<Time extends string> = Record<Time, string> | readonly Record<Time, string>[] | null;

export const shortestTransferReason = 10;
export const longestTransferReason = 500;

const refusals = {
  transfer: failure('OWNERSHIP_TRANSFER_FAILED', 'The community could not be handed over. Nothing has changed.'),
  remove: failure('COMMUNITY_DELETE_FAILED', 'The community could not be deleted.'),
  read: failure('COMMUNITY_UNREADABLE', 'The community could not be read again.'),
};

/** Hands a community over to somebody else, or ends it. Only its owner can. */
export function createOwnershipService(backend: ServiceBackend) {
  const { getClient } = backend;

  /** Nobody owns what is no more. */
  async function settleOwner(answer: ServiceResult, communityId: string, owner: string | null): Promise<ServiceResult> {
    const settled = await settleOnce(answer, async () => {
      const now = await ask(
        getClient,
        client => client.from('communities').select('owner_id').eq('id', communityId).maybeSingle(),
        refusals.read,
      );
      return now.ok && (now.data?.owner_id ?? null) === owner ? owner : undefined;
    });
    if (settled.ok) forgetMembership(backend, communityId);
    return settled;
  }

  return {
    async transferOwnership({ communityId, newOwnerId, confirmation, reason }: Transfer): Promise<ServiceResult> {
      const transfer = {
        target_community_id: communityId,
        target_new_owner_id: newOwnerId,
        confirmation_community_name: confirmation.trim(),
        transfer_reason: reason.trim(),
      };
      const answer = await ask(
        getClient,
        client => client.rpc('transfer_community_ownership', transfer),
        refusals.transfer,
        (reply: Done<'transferred_at'>) => firstRow(reply)?.transferred_at,
      );
      return settleOwner(answer, communityId, newOwnerId);
    },

    async deleteOwnedCommunity(communityId: string, userId: string): Promise<ServiceResult> {
      const community = { target_community_id: communityId };
      const answer = await ask(
        getClient,
        client => callRpcAsSessionUser(client, userId, 'delete_owned_community', community),
        refusals.remove,
        (reply: Done<'deleted_at'>) => firstRow(reply)?.deleted_at,
      );
      return settleOwner(answer, communityId, null);
    },
  };
}

export const ownershipService = createOwnershipService(serviceBackend);
