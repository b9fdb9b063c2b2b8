import { useRef, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventReminderService } from '../../events/eventReminderService.ts';
import { eventService } from '../../events/eventService.ts';
import { ownEvents } from '../../events/ownEvents.ts';
import type { EventAnswer } from '../../events/sharedEventSummary.ts';

export type EventActions = ReturnType<typeof useEventActions>;

/** What a person does with an event for themselves. `onChange` hears what has become of it. */
export function useEventActions(event: CommunityEvent, onChange: (event: CommunityEvent) => void) {
  /** Shown as soon as it is said; what the hosts make of it takes its place. */
  const [said, setSaid] = useState<{ of: string; answer: EventAnswer }>();
  /** Whoever changes their mind at once says so after what is still on its way. */
  const line = useRef<Promise<unknown>>(Promise.resolve());
  const pressed = useRef<object>(undefined);
  const [isBusy, setBusy] = useState(false);
  const { t } = useTranslation('events');
  const shell = useShell();
  const { noteReminder } = shell.use(ownEvents);
  const given = said?.of === event.id ? said.answer : event.currentUserRsvp;

  async function act(work: () => Promise<ServiceResult>): Promise<boolean> {
    setBusy(true);
    const turn = line.current.then(work);
    line.current = turn;
    const answer = await turn;
    if (line.current === turn) setBusy(false);
    if (!answer.ok) pushFailure(answer.error);
    return answer.ok;
  }

  /** Whoever waits longest gets a free place at once, and nobody can take it back. */
  async function mayAnswer(answer: EventAnswer): Promise<boolean> {
    const isWaiting = given === 'waitlisted';
    if (answer === 'going' || event.capacity === null || !(isWaiting || given === 'going')) return true;
    // Others may wait since the event was read.
    const press = pressed.current;
    const read = await eventService.getEvent(event.id);
    // They have pressed once more, as nothing had come yet.
    if (pressed.current !== press) return false;
    const { waitlistCount } = read.ok ? read.data : event;
    if (waitlistCount <= Number(isWaiting)) return true;
    const question = { title: t('rsvp.giveUpTitle'), body: t('rsvp.giveUpHint'), verb: t('rsvp.giveUp') };
    return askToConfirm(shell, { ...question, tone: 'danger' });
  }

  return {
    isBusy,
    answer: given,

    async respond(answer: EventAnswer): Promise<void> {
      const next = { of: event.id, answer };
      pressed.current = next;
      if (!(await mayAnswer(answer))) return;
      setSaid(next);
      await act(async () => {
        const recorded = await eventService.setRsvp(event.id, answer);
        if (!recorded.ok) return recorded;
        const { status } = recorded.data;
        const hasReminder = event.reminderSet && eventReminderService.isOffered(status);
        if (event.reminderSet && !hasReminder) await eventReminderService.set(event.id, false);
        const read = await eventService.getEvent(event.id);
        onChange(read.ok ? read.data : { ...event, currentUserRsvp: status, reminderSet: hasReminder });
        return recorded;
      });
      setSaid(last => (last === next ? undefined : last));
    },

    async toggleReminder(): Promise<void> {
      const reminderSet = !event.reminderSet;
      if (!(await act(() => eventReminderService.set(event.id, reminderSet)))) return;
      noteReminder(event.id, reminderSet);
      onChange({ ...event, reminderSet });
    },
  };
}
