import type { ManagementSectionProps } from '#communities/management/managementSection.ts';
import { hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import { MeetingHistoryPanel } from './MeetingHistoryPanel.tsx';

/** The meetings of all rooms, for those who look after the community. */
export const CommunityMeetings = ({ community, access }: ManagementSectionProps) => (
  <MeetingHistoryPanel
    communityId={community.id}
    canViewAttendance={hasCommunityPermission(access, 'viewMeetingHistory')}
  />
);
