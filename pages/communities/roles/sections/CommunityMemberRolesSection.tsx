/*
 * Shows the members of a community with their roles and, for those who may manage members, the
 * requests to join above them. It holds back a placeholder until the roster is complete and the
 * first answer about requests is in, then stays open through later requests. Role changes made in
 * the list go to the community store, from which other views can read them.
 */
import { useEffect, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { JoinRequestList } from '../../requests/JoinRequestList.tsx';
import { useJoinRequests } from '../../requests/useJoinRequests.ts';
import { hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { CommunityMemberRoleAssignment } from '../CommunityMemberRoleAssignment.tsx';

/** Who is here and who would like to be. */
export function CommunityMemberRolesSection({ community, access, closePanel, openInvite }: ManagementSectionProps) {
  const { id, members } = community;
  const { use } = useShell();
  useEffect(() => use(communityStore).openCommunity(id), [use, id]);
  const mayAdmit = hasCommunityPermission(access, 'manageMembers');
  // Without the right to admit people no id is passed, and the waiting state is then left out of
  // account below as well.
  const requests = useJoinRequests(mayAdmit ? id : undefined);
  // Goes from false to true and is never set back, so a later waiting state can't bring the
  // placeholder back.
  const [isShown, setShown] = useState(false);
  const isPartial = community.memberRosterCoverage === 'partial';
  if (isPartial && community.haveMembersFailed) {
    // This comes before the check of isShown, so a failed, incomplete roster replaces even a list
    // that was already open.
    return <ErrorRetryCard onRetry={() => void use(communityStore).reloadCommunity(id)} />;
  }
  // Requests that came later would push the members down. Asked for once more, they take nobody's work away.
  if (!isShown && !isPartial && !(mayAdmit && requests.state === 'waiting')) setShown(true);
  if (!isShown) return <Skeleton rows={10} />;
  return (
    <>
      {mayAdmit && (
        <JoinRequestList
          communityId={id}
          requests={requests}
          isByRequest={community.discoveryJoinPolicy === 'request'}
          onLeave={closePanel}
          openInvite={openInvite}
        />
      )}
      <CommunityMemberRoleAssignment
        community={community}
        access={access}
        onMemberRolesChanged={(memberId, roleIds, roleId) => {
          // The list reports the member's id, but the store's changes are keyed by user id.
          // Somebody who is no longer among the members is passed over.
          const member = members.find(one => one.id === memberId);
          if (member) use(communityStore).changeCommunityMembers(id, new Map([[member.userId, { roleId, roleIds }]]));
        }}
      />
    </>
  );
}
