import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { isEventOver } from '../../events/eventCountdownStatus.ts';
import { downloadEventIcs, eventPublicUrl, googleCalendarUrl, outlookCalendarUrl } from '../../events/eventIcs.ts';
import { eventReminderService } from '../../events/eventReminderService.ts';
import { AnswerChoice } from './AnswerChoice.tsx';
import { EventShareMenu } from './EventShareMenu.tsx';
import { PlanAgainButton } from './PlanAgainButton.tsx';
import type { EventActions } from './useEventActions.ts';
import { useSavedEvents } from './useSavedEvents.ts';
import './EventTools.css';

/** What people do with an event for themselves: say whether they come, and remember it. */
export function EventTools({ event, actions }: { event: CommunityEvent; actions: EventActions }) {
  const { t } = useTranslation('events');
  const { answer, isBusy } = actions;
  const saved = useSavedEvents();
  const isSaved = saved.ids.includes(event.id);
  const link = eventPublicUrl(event.id);
  const isOver = isEventOver(event);
  const mayRemind = eventReminderService.isOffered(answer);
  async function toggleSaved() {
    const answer = await saved.toggle(event);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <>
      {!isOver && <AnswerChoice answer={answer} onAnswer={choice => void actions.respond(choice)} />}
      <fieldset className="communities-event-tools" aria-label={t('detail.actions')}>
        {!isOver && (
          <Button
            icon="bell"
            kind={event.reminderSet ? 'soft' : 'quiet'}
            aria-pressed={event.reminderSet}
            disabled={isBusy || !(mayRemind || event.reminderSet)}
            data-tooltip={mayRemind ? undefined : t('detail.reminderHint')}
            onClick={() => actions.toggleReminder()}
          >
            {t(event.reminderSet ? 'detail.reminderOn' : 'detail.remindMe')}
          </Button>
        )}
        <Button icon="bookmark" kind={isSaved ? 'soft' : 'quiet'} aria-pressed={isSaved} onClick={() => toggleSaved()}>
          {t(isSaved ? 'detail.saved' : 'detail.save')}
        </Button>
        <EventShareMenu event={event} />
        <PlanAgainButton event={event} />
      </fieldset>
      {!isOver && (
        <p className="communities-event-calendars">
          <span>{t('share.addToCalendar')}</span>
          <button type="button" aria-label={t('detail.downloadIcs')} onClick={() => downloadEventIcs(event, link)}>
            .ics
          </button>
          <OutsideLink href={googleCalendarUrl(event, link)}>{t('detail.google')}</OutsideLink>
          <OutsideLink href={outlookCalendarUrl(event, link)}>{t('detail.outlook')}</OutsideLink>
        </p>
      )}
    </>
  );
}
