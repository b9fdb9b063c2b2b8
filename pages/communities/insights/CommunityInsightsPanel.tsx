import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { communityInsightsService } from './communityInsightsService.ts';
import './CommunityInsightsPanel.css';

const shownChannels = 8;
/** Even the quietest has a bar that can be seen. */
const shortestBar = 0.04;

/** How the community has been doing lately. */
export function CommunityInsightsPanel({ community }: ManagementSectionProps) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const insights = useLoaded(community.id, () => communityInsightsService.getSnapshot(community.id));
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  return (
    <WhenLoaded
      loaded={insights}
      topic="insightsRefusal"
      failure={t('refusal.INSIGHTS_FAILED')}
      skeleton={<Skeleton shape="line" rows={8} />}
      awaited={t('insights.loading')}
    >
      {shown => {
        const most = shown.messagesByChannel[0]?.count ?? 0;
        return (
          <div className="communities-insights">
            <p>
              {t('insights.window', { days: shown.windowDays })} · {t('insights.noPersonalData')}
            </p>
            <Stats
              rows={[
                { label: t('insights.activeMembers'), value: format(shown.activeMembers) },
                { label: t('insights.newMembers'), value: format(shown.newMembers) },
                { label: tCommon('communityAdmin.messages'), value: format(shown.messagesTotal) },
                { label: t('insights.activeChannels'), value: format(shown.activeChannels) },
              ]}
            />
            {(most > 0 || shown.messagesTotal === 0) && <GroupHeading>{t('insights.messagesByChannel')}</GroupHeading>}
            {most ? (
              <ul>
                {shown.messagesByChannel.slice(0, shownChannels).map(({ id, name, count }) => (
                  <li key={id}>
                    <span>#{name}</span>
                    <Progress
                      label={`#${name}: ${format(count)}`}
                      value={Math.max(count, most * shortestBar)}
                      max={most}
                    />
                    <span>{format(count)}</span>
                  </li>
                ))}
              </ul>
            ) : (
              shown.messagesTotal === 0 && <p>{t('insights.noMessageActivity')}</p>
            )}
            <GroupHeading>{t('insights.voice')}</GroupHeading>
            <Stats
              rows={[
                { label: t('insights.sessions'), value: format(shown.voiceSessions) },
                { label: t('insights.participantMinutes'), value: format(shown.voiceParticipantMinutes) },
                { label: t('insights.peak'), value: format(shown.voicePeakConcurrent) },
              ]}
            />
            <GroupHeading>{t('insights.membershipSafety')}</GroupHeading>
            <Stats
              rows={[
                { label: tCommon('communityAdmin.members'), value: format(shown.memberCount) },
                { label: t('insights.openReports'), value: format(shown.openReports) },
                { label: t('insights.totalReports'), value: format(shown.reportsTotal) },
              ]}
            />
            <small>
              {t('insights.generatedService', {
                time: dateTimeService.formatFullTimestamp(shown.generatedAt),
              })}
            </small>
          </div>
        );
      }}
    </WhenLoaded>
  );
}
