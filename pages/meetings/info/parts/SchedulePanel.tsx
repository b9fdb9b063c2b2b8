import { useId, useState } from 'react';
import { validateEventInput } from '#communities/events/eventInput.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { failure } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { meetingInviteService } from '../../invitations/meetingInviteService.ts';

const hour = 3_600_000;

/** Most meetings come again a week later, at the same full hour of the clock. */
function nextWeek(): Date {
  const now = new Date(serverClock.now());
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 7, now.getHours());
}

interface SchedulePanelProps {
  roomId: string;
  plannedFor: Date | undefined;
  /** Unknown for an open end. */
  plannedUntil?: Date | undefined;
  eventId?: string | undefined;
  onPlanned(starts: Date): void;
}

/** When people meet here next. */
export function SchedulePanel({ roomId, plannedFor, plannedUntil, eventId, onPlanned }: SchedulePanelProps) {
  const { t } = useTranslation('meetings');
  const form = useId();
  const [usual] = useState(nextWeek);
  const [chosen, setChosen] = useState<{ readonly starts: Date; readonly ends: Date }>();
  // Inside a meeting it takes a moment until the next date is known.
  const planned = plannedFor ?? usual;
  const { starts, ends } = chosen ?? { starts: planned, ends: plannedUntil ?? new Date(planned.getTime() + hour) };

  /** A meeting that moves keeps its length. */
  function move(next: Date) {
    const length = Math.max(0, ends.getTime() - starts.getTime());
    setChosen({ starts: next, ends: new Date(next.getTime() + length) });
  }
  async function plan() {
    // Whoever types 4 for the afternoon hears of it. The meeting doesn't begin at once in its place.
    const issue = validateEventInput({ title: roomId, startsAt: starts.toISOString() }).get('startsAt');
    if (issue) return pushFailure(failure(issue).error);
    // The same date is the same event. Another one stands beside it, as that may come again every week.
    const known = starts.getTime() === plannedFor?.getTime() ? eventId : undefined;
    const answer = await meetingInviteService.schedule(roomId, { starts, ends, eventId: known });
    if (!answer.ok) return pushFailure(answer.error);
    pushToast(t('schedule.saved'), 'success');
    onPlanned(starts);
  }
  return (
    <section aria-label={t('schedule.title')}>
      <h3>{t('schedule.title')}</h3>
      <form id={form} className="meetings-info-fields">
        <Field label={t('schedule.starts')} className="meetings-info-wide">
          <DateTimeField isNear value={starts} onChange={move} />
        </Field>
        <Field label={t('schedule.ends')} className="meetings-info-wide">
          <DateTimeField isNear value={ends} min={starts} onChange={next => setChosen({ starts, ends: next })} />
        </Field>
      </form>
      <Button
        icon="calendar"
        form={form}
        onClick={({ currentTarget }) => currentTarget.form?.checkValidity() && plan()}
      >
        {t('schedule.save')}
      </Button>
    </section>
  );
}
