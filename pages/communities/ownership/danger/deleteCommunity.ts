import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { leaveDeletedCommunity } from '../../community/communityActions.ts';
import { departures } from '../../membership/followLosses.ts';
import { ownershipService } from '../ownershipService.ts';

/** Ends a community for everybody, and leads its owner on. */
export async function deleteCommunity(shell: Shell, communityId: string): Promise<ServiceResult> {
  const leaving = shell.use(departures);
  leaving.add(communityId);
  const answer = await ownershipService.deleteOwnedCommunity(communityId, shell.userId);
  if (answer.ok && !shell.hasEnded) await leaveDeletedCommunity(shell, communityId);
  leaving.delete(communityId);
  return answer;
}
