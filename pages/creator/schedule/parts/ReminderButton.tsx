import { useOffered } from '#core/flags/useOffered.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { BroadcasterScheduleItem } from '../../channel/scheduleItem.ts';
import { publisherLiveNowService } from '../../directory/publisherLiveNowService.ts';
import type { Schedule } from './useSchedule.ts';

interface ReminderButtonProps {
  item: BroadcasterScheduleItem;
  schedule: Schedule;
}

/** Half an hour before the stream begins. */
export function ReminderButton({ item: { id, reminderSet }, schedule }: ReminderButtonProps) {
  const { t } = useTranslation('events');
  const isOffered = useOffered('enablePublisherReminders');
  if (!isOffered) return null;
  async function toggle() {
    const answer = await publisherLiveNowService.setScheduleReminder(id, !reminderSet);
    if (!answer.ok) return pushFailure(answer.error, 'reminderRefusal');
    schedule.update(items => items.map(item => (item.id === id ? { ...item, reminderSet: answer.data } : item)));
  }
  return (
    <Button icon="bell" kind={reminderSet ? 'soft' : 'default'} aria-pressed={reminderSet} onClick={() => toggle()}>
      {t(reminderSet ? 'detail.reminderOn' : 'detail.remindMe')}
    </Button>
  );
}
