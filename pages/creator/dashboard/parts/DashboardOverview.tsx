import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { GiftEarningsCard } from '../../league/GiftEarningsCard.tsx';
import { LeagueRankCard } from '../../league/LeagueRankCard.tsx';
import { publisherProgramService } from '../../programme/publisherProgramService.ts';

/** How somebody's streams are doing with people, in three numbers. */
export const DashboardOverview = () => (
  <div className="creator-dashboard-cards">
    <FollowerCard />
    <LeagueRankCard />
    <GiftEarningsCard />
  </div>
);

function FollowerCard() {
  const { t, locale } = useTranslation('publisher');
  const { userId } = useShell();
  const reach = useLoaded(userId, publisherProgramService.getEligibility);
  return (
    <section className="creator-league-card" aria-label={t('dash.followers')}>
      <h3>{t('dash.followers')}</h3>
      <WhenLoaded loaded={reach} skeleton={<Skeleton shape="line" rows={2} />}>
        {({ followers }) => (
          <p>
            <b>{new Intl.NumberFormat(getUiLanguageTag(locale)).format(followers.reached)}</b>
          </p>
        )}
      </WhenLoaded>
      <small>{t('dash.followersHint')}</small>
    </section>
  );
}
