import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { publicPage } from '#shell/links/publicPage.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { badgeText } from '../badges/badgeText.ts';
import { profileBadgeService } from '../badges/profileBadgeService.ts';
import { SupportLeagueProgress } from '../badges/SupportLeagueProgress.tsx';
import { rewardCopy, rewardRuleLabel } from '../records/rewardCopy.ts';
import { rewardService } from './rewardService.ts';

/** All that the person has won, and what they can still win. */
export function RewardHistory() {
  const { t, locale } = useTranslation('profile');
  const { userId } = useShell();
  const rewards = useLoaded(userId, rewardService.listHistory);
  const badges = useLoaded(userId, () => profileBadgeService.read(userId));
  const copy = rewardCopy(locale);
  const earned = badges.state === 'there' ? badges.data.badges : [];
  const nameOf = (badgeId: string | undefined) => {
    const badge = earned.find(({ id }) => id === badgeId);
    return badge && badgeText(badge.catalog.name_i18n, locale);
  };
  return (
    <>
      <WhenLoaded loaded={rewards} empty={<EmptyRoom small scene="shelf" title={copy.historyEmpty} />}>
        {grants => (
          <section>
            {grants.map(({ id, rule, badgeId, awardedAt, status }) => (
              <SettingRow
                key={id}
                icon="badge"
                label={rewardRuleLabel(rule, locale, nameOf(badgeId))}
                hint={Number.isNaN(Date.parse(awardedAt)) ? undefined : dateTimeService.formatEventDay(awardedAt)}
                control={status === 'revoked' && <Tag>{copy.revoked}</Tag>}
              />
            ))}
          </section>
        )}
      </WhenLoaded>
      <WhenLoaded loaded={badges} failure={t('refusal.BADGE_PROGRESS_UNAVAILABLE')}>
        {({ available }) => <SupportLeagueProgress kinds={available} />}
      </WhenLoaded>
      <div>
        <Button icon="externalLink" onClick={() => void openOutside(publicPage('/rewards', locale))}>
          {copy.guide}
        </Button>
      </div>
    </>
  );
}
