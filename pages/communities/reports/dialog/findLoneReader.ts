import type { Shell } from '#shell/kernel/shell.ts';
import { communityStore } from '../../joined/communityStore.ts';
import type { ReportTarget } from '../../menus/menuServices.ts';
import { getCommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';

/** What whoever runs a community answers for. */
const partsOfCommunity: readonly ReportTarget['targetType'][] = ['community', 'podcast_episode', 'radio_session'];

/** Whoever would be the only one to read a report, though it is about them. Undefined, too, while not all members are known. */
export function findLoneReader({ use, userId: ownId }: Pick<Shell, 'use' | 'userId'>, target: ReportTarget) {
  const { communityId, targetType, targetId, authorId } = target;
  const community = communityId === undefined ? undefined : use(communityStore).find(communityId);
  if (!community || community.memberRosterCoverage) return undefined;
  const writerId = partsOfCommunity.includes(targetType) ? community.ownerId : authorId;
  const reportedId = targetType === 'user' ? targetId : writerId;
  const [reader, ...others] = community.members.filter(({ userId }) => {
    const access = getCommunityAccess(userId, community);
    const readsEpisodes = targetType === 'podcast_episode' && hasCommunityPermission(access, 'moderatePodcastEpisodes');
    return userId !== ownId && (readsEpisodes || hasCommunityPermission(access, 'moderateMessages'));
  });
  return reader?.userId === reportedId && !others.length ? reader : undefined;
}
