import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { communityRulesService } from '../../guidelines/communityRulesService.ts';
import { CommunityHealthNote } from '../../insights/CommunityHealthNote.tsx';
import { communityInsightsService } from '../../insights/communityInsightsService.ts';
import { useCommunityHealth } from '../../insights/useCommunityHealth.ts';
import { listWorkspaceChannels } from '../../joined/workspaceChannels.ts';
import { countMembers } from '../../members/countMembers.ts';
import { hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { listManagementSections, type ManagementSectionProps } from '../managementSection.ts';
import { CommunityLaunchChecklist } from './CommunityLaunchChecklist.tsx';
import { type LaunchTask, launchTasks } from './communityLaunchChecklistStore.ts';
import { WaitingList } from './WaitingList.tsx';
import './CommunityOverviewPanel.css';

/** How a community stands, and what it still needs. */
export function CommunityOverviewPanel(props: ManagementSectionProps) {
  const { community, access, waiting, selectSection, closePanel, openInvite } = props;
  const { t, locale } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const sections = listManagementSections(useShell(), access);
  const memberCount = countMembers(community);
  const mayManage = hasCommunityPermission(access, 'manageCommunity');
  const managedId = mayManage ? community.id : undefined;
  const insights = useLoaded(managedId, () => communityInsightsService.getSnapshot(community.id));
  const health = useCommunityHealth(managedId);
  const rules = useLoaded(managedId, () => communityRulesService.loadPublishedRules(community.id));
  const channels = listWorkspaceChannels(community);

  /** Undefined where the person can't do it. */
  function findWay({ place, part, isAboutChannels }: LaunchTask): (() => void) | undefined {
    if (isAboutChannels && community.kind !== 'text') return undefined;
    if (place === 'invitations') return openInvite;
    if (place === 'community') return closePanel;
    return sections.some(({ id }) => id === place) ? () => selectSection(place, part) : undefined;
  }
  // Nobody is asked to set rules that may be there.
  const tasks = launchTasks.filter(({ id }) => id !== 'set_rules' || rules.state !== 'failed');
  // What comes later would push down what somebody is about to press.
  if (!waiting.isKnown || health?.state === 'waiting') return <Skeleton rows={8} />;
  return (
    <div className="communities-overview-section">
      <WaitingList
        {...waiting}
        onOpenReports={() => selectSection('moderation')}
        onOpenRequests={() => selectSection('members')}
      />
      <Stats
        rows={[
          memberCount === undefined
            ? { label: tCommunity('roster.memberCountUnavailable'), value: '—' }
            : { label: t('communityAdmin.members'), value: writeNumber(memberCount, locale) },
          { label: t('communityAdmin.channels'), value: writeNumber(channels.length, locale) },
          { label: t('communityAdmin.roles'), value: writeNumber(community.roles.length, locale) },
          ...(mayManage
            ? [
                {
                  label: t('communityAdmin.recentMessages'),
                  value: insights.state === 'there' ? writeNumber(insights.data.messagesTotal, locale) : '—',
                },
              ]
            : []),
        ]}
      />
      {health?.state === 'there' && health.data && <CommunityHealthNote health={health.data} />}
      <CommunityLaunchChecklist
        community={community}
        facts={{
          hasRules: rules.state === 'there' && rules.data.length > 0,
          hasMessages: insights.state === 'there' && insights.data.messagesTotal > 0,
        }}
        tasks={tasks.filter(findWay)}
        onOpenTask={task => findWay(task)?.()}
      />
      <p className="communities-overview-limits">
        <Icon name="lock" size={14} /> {t('communityAdmin.rlsBoundary')}
      </p>
    </div>
  );
}
