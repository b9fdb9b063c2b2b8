import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { findFirstWeekday } from '#core/values/findFirstWeekday.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { followMedia } from '#ui/layout/followMedia.ts';
import { CommunityMark } from '../../branding/CommunityArt.tsx';
import { dayZone } from '../../events/communityEvent.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { Agenda } from './Agenda.tsx';
import { type CalendarDate, type CalendarPage, listDates, listDays, turnPages } from './calendarDays.ts';
import type { EventChoiceProps } from './EventCards.tsx';
import './EventCalendar.css';

const densities = ['month', 'week', 'day', 'agenda'] as const;
const titlesADay = 3;
/** As the styles of the board have it. */
const isLowWindow = followMedia('(height < 860px)');

/** Should the last weeks of a month lie below the edge all the same. */
const bringIntoView = (day: HTMLElement | null) => day?.scrollIntoView({ block: 'nearest' });

interface EventCalendarProps extends EventChoiceProps {
  page: CalendarPage;
  onTurn(page: CalendarPage): void;
}

export function EventCalendar({ page, onTurn, ...choice }: EventCalendarProps) {
  const { t, locale } = useTranslation('events');
  const { density, anchor } = page;
  const turn = (pages: 1 | -1) => onTurn({ density, anchor: turnPages(density, anchor, pages) });
  const title = new Intl.DateTimeFormat(getUiLanguageTag(locale), {
    ...(density === 'day' && { weekday: 'long', day: 'numeric' }),
    month: 'long',
    year: 'numeric',
  }).format(anchor);
  return (
    <section className="communities-events-calendar" aria-label={title}>
      <header>
        <IconButton icon="chevronLeft" label={t('calendar.previousPeriod')} onClick={() => turn(-1)} />
        <h2 aria-live="polite">{title}</h2>
        <IconButton icon="chevronRight" label={t('calendar.nextPeriod')} onClick={() => turn(1)} />
        <Button kind="quiet" onClick={() => onTurn({ density, anchor: new Date() })}>
          {t('calendar.today')}
        </Button>
        <Segmented
          label={t('calendar.densityAria')}
          value={density}
          onChange={next => onTurn({ density: next, anchor })}
          options={densities.map(value => ({ value, label: t(`calendar.${value}`) }))}
        />
      </header>
      {density === 'agenda' ? <Agenda {...choice} /> : <Board {...choice} {...page} />}
    </section>
  );
}

function Board({ events, chosenId, onChoose, density, anchor }: EventChoiceProps & CalendarPage) {
  const { t, locale } = useTranslation('events');
  const communities = useStoreValue(useShell().use(communityStore));
  const weekday = new Intl.DateTimeFormat(getUiLanguageTag(locale), { weekday: density === 'day' ? 'long' : 'short' });
  const keyOf = dateTimeService.getCalendarDayKey;
  const byDay = Map.groupBy(listDates(events), ({ event, startsAt }) => keyOf(startsAt, dayZone(event)));
  const isOthers = ({ event }: CalendarDate) =>
    !event.currentUserRsvp && !communities.some(({ id }) => id === event.communityId);
  const isLow = useStoreValue(isLowWindow);
  const most = density === 'month' && isLow ? 2 : titlesADay;
  const today = keyOf(new Date());
  const days = listDays(density, anchor, findFirstWeekday(dateTimeService.getTag()));
  return (
    <>
      {density !== 'day' && (
        <p className="communities-events-weekdays" aria-hidden="true">
          {days.slice(0, 7).map(day => (
            <span key={day.getDay()}>{weekday.format(day)}</span>
          ))}
        </p>
      )}
      <ol className="communities-events-board" data-density={density}>
        {days.map(day => {
          const key = keyOf(day);
          const found = byDay.get(key) ?? [];
          const count = writeNumber(found.length - most, locale);
          // Where not all fit, what others plan gives way to what concerns the person.
          const first = found.toSorted((one, other) => Number(isOthers(one)) - Number(isOthers(other))).slice(0, most);
          const shown = found.filter(date => first.includes(date));
          return (
            <li
              key={key}
              ref={key === today ? bringIntoView : undefined}
              aria-label={dateTimeService.formatEventDay(day)}
              aria-current={key === today ? 'date' : undefined}
              data-outside={density === 'month' && day.getMonth() !== anchor.getMonth()}
            >
              <header>
                <span>{day.getDate()}</span>
                {density === 'day' && weekday.format(day)}
                {found.length > most && <small>{t('calendar.moreEvents', { count })}</small>}
              </header>
              {shown.map(({ event, startsAt, isLater }) => {
                const community = communities.find(({ id }) => id === event.communityId);
                return (
                  <button
                    key={event.id}
                    type="button"
                    data-later={isLater}
                    aria-current={(event.id === chosenId && !isLater) || undefined}
                    title={event.title}
                    onClick={() => onChoose(event.id, isLater ? startsAt : undefined)}
                  >
                    {community && <CommunityMark community={community} size={16} />}
                    <span>{event.title}</span>
                  </button>
                );
              })}
            </li>
          );
        })}
      </ol>
    </>
  );
}
