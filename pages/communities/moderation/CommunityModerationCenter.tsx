import { useReducer } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { listManagementSections, type ManagementSectionProps } from '../management/managementSection.ts';
import { ReportQueue } from '../reports/ReportQueue.tsx';
import { hasCommunityPermission } from '../rules/communityPermissions.ts';
import { BlockedMessagesPanel } from './section/BlockedMessagesPanel.tsx';
import { ModeratedMembers } from './section/ModeratedMembers.tsx';
import { ModerationLog } from './section/ModerationLog.tsx';
import './CommunityModerationCenter.css';

/** What members have reported, what came of it lately, and what can be done about each of them. */
export function CommunityModerationCenter({ community, access, closePanel, selectSection }: ManagementSectionProps) {
  const sections = listManagementSections(useShell(), access);
  const [decisions, countDecision] = useReducer((count: number) => count + 1, 0);
  return (
    <div className="communities-moderation">
      {hasCommunityPermission(access, 'moderateMessages') && (
        <>
          <ReportQueue communityId={community.id} onDecided={countDecision} onLeave={closePanel} />
          <BlockedMessagesPanel communityId={community.id} />
        </>
      )}
      {hasCommunityPermission(access, 'viewAuditLog') && (
        <ModerationLog
          community={community}
          decisions={decisions}
          onOpenAll={
            sections.some(({ id }) => id === 'audit-log')
              ? () => selectSection('audit-log', 'moderation_action')
              : undefined
          }
        />
      )}
      <ModeratedMembers community={community} access={access} />
    </div>
  );
}
