import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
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
                { label: t('insights.activeMembers'), value: writeNumber(shown.activeMembers, locale) },
                { label: t('insights.newMembers'), value: writeNumber(shown.newMembers, locale) },
                { label: tCommon('communityAdmin.messages'), value: writeNumber(shown.messagesTotal, locale) },
                { label: t('insights.activeChannels'), value: writeNumber(shown.activeChannels, locale) },
              ]}
            />
            {(most > 0 || shown.messagesTotal === 0) && <GroupHeading>{t('insights.messagesByChannel')}</GroupHeading>}
            {most ? (
              <ul>
                {shown.messagesByChannel.slice(0, shownChannels).map(({ id, name, count }) => (
                  <li key={id}>
                    <span>#{name}</span>
                    <Progress
                      label={`#${name}: ${writeNumber(count, locale)}`}
                      value={Math.max(count, most * shortestBar)}
                      max={most}
                    />
                    <span>{writeNumber(count, locale)}</span>
                  </li>
                ))}
              </ul>
            ) : (
              shown.messagesTotal === 0 && <p>{t('insights.noMessageActivity')}</p>
            )}
            <GroupHeading>{t('insights.voice')}</GroupHeading>
            <Stats
              rows={[
                { label: t('insights.sessions'), value: writeNumber(shown.voiceSessions, locale) },
                { label: t('insights.participantMinutes'), value: writeNumber(shown.voiceParticipantMinutes, locale) },
                { label: t('insights.peak'), value: writeNumber(shown.voicePeakConcurrent, locale) },
              ]}
            />
            <GroupHeading>{t('insights.membershipSafety')}</GroupHeading>
            <Stats
              rows={[
                { label: tCommon('communityAdmin.members'), value: writeNumber(shown.memberCount, locale) },
                { label: t('insights.openReports'), value: writeNumber(shown.openReports, locale) },
                { label: t('insights.totalReports'), value: writeNumber(shown.reportsTotal, locale) },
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
