import type { ManagementSectionProps } from '../management/managementSection.ts';
import { ReportQueue } from '../reports/ReportQueue.tsx';
import { hasCommunityPermission } from '../rules/communityAccess.ts';
import { RestrictionList } from './section/RestrictionList.tsx';
import './ModerationSection.css';

/** What members have reported, and who may not come back or only reads. */
export function ModerationSection({ community, access, closePanel }: ManagementSectionProps) {
  return (
    <div className="communities-moderation">
      {hasCommunityPermission(access, 'moderateMessages') && (
        <ReportQueue communityId={community.id} onLeave={closePanel} />
      )}
      {hasCommunityPermission(access, 'manageMembers') && <RestrictionList communityId={community.id} />}
    </div>
  );
}
