import { communityStore } from '#communities/joined/communityStore.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { openEvent } from '../../events/openEvent.ts';
import { useNextEvent } from '../../events/useNextEvent.ts';
import { SideSection } from '../SideSection.tsx';
import './HomeNextEventCard.css';

/** When the person meets others next. */
export function HomeNextEventCard() {
  const { t, locale } = useTranslation('feed');
  const shell = useShell();
  const event = useNextEvent();
  const place = useStoreValue(shell.use(communityStore), all => all.find(({ id }) => id === event?.communityId));
  if (!event) return null;
  const { id, title, startsAt, coverImage, communityId } = event;
  const dayOf = (options: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(getUiLanguageTag(locale), options).format(Date.parse(startsAt));
  return (
    <SideSection title={t('home.stats.events')}>
      <button type="button" className="feed-event feed-place-card" onClick={() => openEvent(shell, event)}>
        <PlaceCover seed={communityId || id} picture={coverImage ?? place?.bannerUrl} height="low" />
        <span>
          <time dateTime={startsAt}>
            <small>{dayOf({ weekday: 'short' })}</small>
            {dayOf({ day: 'numeric' })}
          </time>
          <span>
            <strong>{title}</strong>
            <small>{[dateTimeService.formatEventTime(startsAt), place?.name].filter(Boolean).join(' · ')}</small>
          </span>
        </span>
      </button>
    </SideSection>
  );
}
