import { useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AudienceChoice } from '../../AudienceChoice.tsx';
import type { ProfileActivityCardSet } from '../../profileCards.ts';
import './ActiveDays.css';

interface ActiveDaysProps {
  days: ProfileActivityCardSet['activity'];
  access: ProfileActivityCardSet['cards']['activity'];
}

const shownDays = 30;

/** The days as the backend counts them, today last. */
const listDays = () =>
  Array.from({ length: shownDays }, (_, at) =>
    new Date(serverClock.now() - (shownDays - 1 - at) * 86_400_000).toISOString().slice(0, 10),
  );

/** How much somebody wrote on each of the last days. */
export function ActiveDays({ days, access }: ActiveDaysProps) {
  const { t, locale } = useTranslation('profile');
  const [dates] = useState(listDays);
  if (!access || !days.length) return null;
  const counts = days.map(({ posts }) => posts);
  const most = Math.max(...counts);
  const all = counts.reduce((sum, posts) => sum + posts, 0);
  return (
    <section>
      <header>
        <h2>
          {t('page.days')} <small>{writeNumber(all, locale)}</small>
        </h2>
        {access !== true && <AudienceChoice card="activity" audience={access} />}
      </header>
      <div className="people-days" role="img" aria-label={t('page.daysAria', { count: days.length })}>
        {dates.map(date => {
          const posts = days.find(day => day.date === date)?.posts ?? 0;
          const label = posts ? `${dateTimeService.formatEventDay(date, { timeZone: 'UTC' })} · ${posts}` : undefined;
          return <i key={date} style={{ height: `${(posts / most) * 100}%` }} data-tooltip={label} />;
        })}
      </div>
    </section>
  );
}
