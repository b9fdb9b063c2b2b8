import { use } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { readAudience } from './readAudience.ts';

/** How many follow the person, and how many of them hear of their streams. */
export function FollowerCard() {
  const { t, locale } = useTranslation('publisher');
  const audience = useLoaded(useShell().userId, () => readAudience());
  return (
    <section className="creator-league-card" aria-label={t('studio.audience')}>
      <h3 aria-level={3 - use(HeadingLift)}>{t('studio.audience')}</h3>
      <WhenLoaded loaded={audience} skeleton={<Skeleton shape="line" rows={2} />}>
        {({ followers, notifiedFollowers }) => (
          <>
            <p>
              <b>{writeNumber(followers, locale)}</b> {t('studio.followers', { count: followers })}
            </p>
            <small>{t('studio.notified', { count: writeNumber(notifiedFollowers, locale) })}</small>
            {followers === 0 && <small>{t('studio.noFollowers')}</small>}
          </>
        )}
      </WhenLoaded>
    </section>
  );
}
