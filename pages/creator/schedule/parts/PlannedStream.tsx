import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { EventLeaf } from '#communities/events/EventLeaf.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findTimeZone } from '#core/values/zonedTime.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { broadcasterChannelService } from '../../channel/broadcasterChannelService.ts';
import { broadcasterText } from '../../channel/broadcasterText.ts';
import { LIVE_SCHEDULE_CATEGORIES, LIVE_SCHEDULE_VISIBILITIES } from '../../channel/liveScheduleDraft.ts';
import { type BroadcasterScheduleItem, liveScheduleStatus } from '../../channel/scheduleItem.ts';
import { openScheduleEditor } from './openScheduleEditor.ts';
import { ReminderButton } from './ReminderButton.tsx';
import { saveToCalendar } from './saveToCalendar.ts';
import type { Schedule } from './useSchedule.ts';

interface PlannedStreamProps {
  item: BroadcasterScheduleItem;
  /** Who plans it. */
  userId: string;
  isOwn: boolean;
  schedule: Schedule;
  onBegin?: ((item: BroadcasterScheduleItem) => void) | undefined;
}

/** One stream with what people do with it: be reminded, watch it, or change it when it is theirs. */
export function PlannedStream({ item, userId, isOwn, schedule, onBegin }: PlannedStreamProps) {
  const { t } = broadcasterText.useTexts();
  const { t: tEvents } = useTranslation('events');
  const { t: tCommon } = useTranslation('common');
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const { id, title, description, startsAt, liveSessionId } = item;
  const status = liveScheduleStatus(item);
  const isChangeable = isOwn && status !== 'live_now' && item.status === 'published';

  async function cancel() {
    const question = { title: t('cancel.title', { title }), body: t('cancel.body') };
    const words = { verb: t('cancel.verb'), refusal: t('cancel.keep'), tone: 'danger' } as const;
    if (!(await askToConfirm(shell, { ...question, ...words }))) return;
    const answer = await broadcasterChannelService.cancelOwnLiveSchedule(id);
    if (answer.ok) schedule.update(items => items.filter(other => other.id !== id));
    else pushFailure(answer.error);
  }
  const menu: MenuItem[] = [
    {
      icon: 'calendarPlus',
      label: tEvents('share.addToCalendar'),
      detail: '.ics',
      onSelect: () => saveToCalendar(item, userId),
    },
    ...(isChangeable
      ? [{ icon: 'trash' as const, label: t('cancel.verb'), tone: 'danger' as const, onSelect: () => cancel() }]
      : []),
  ];
  return (
    <li className="creator-planned">
      <EventLeaf startsAt={startsAt} />
      <div>
        <strong>{title}</strong>
        <Facts item={item} isOwn={isOwn} />
        {description && <p>{renderLinkedText(description)}</p>}
      </div>
      {liveSessionId && (
        <Button kind="live" icon="play" onClick={() => void shell.navigation.open({ view: 'live', liveSessionId })}>
          {t('item.watch')}
        </Button>
      )}
      {!isOwn && status === 'upcoming' && <ReminderButton item={item} schedule={schedule} />}
      {onBegin && isChangeable && (
        <Button kind="soft" icon="live" onClick={() => onBegin(item)}>
          {tLive('studioNav.broadcast')}
        </Button>
      )}
      {isChangeable && (
        <Button icon="edit" onClick={() => openScheduleEditor(shell.dialogs, schedule.reload, item)}>
          {tCommon('action.edit')}
        </Button>
      )}
      <MenuButton icon="more" label={t('item.more', { title })} items={menu} />
    </li>
  );
}

/** First by the reader's own clock. */
function Facts({ item, isOwn }: Pick<PlannedStreamProps, 'item' | 'isOwn'>) {
  const { t, locale } = broadcasterText.useTexts();
  const { startsAt, timezone, communityName, estimatedDurationMinutes: minutes } = item;
  const own = dateTimeService.formatEventTime(startsAt);
  const theirs = dateTimeService.formatEventTime(startsAt, { timeZone: findTimeZone(timezone) });
  const category = LIVE_SCHEDULE_CATEGORIES.find(word => word === item.category);
  const visibility = LIVE_SCHEDULE_VISIBILITIES.find(word => word === item.visibility);
  const facts = [
    theirs === own ? own : t('time.own', { time: own }),
    theirs !== own && t('time.event', { time: theirs, zone: timezone.replaceAll('_', ' ') }),
    minutes && writeUnit(minutes, 'minute', locale),
    category && t(`category.${category}`),
    communityName ?? t('item.personal'),
    isOwn && visibility && visibility !== 'public' && t(`visibility.${visibility}`),
  ];
  return <small>{facts.filter(Boolean).join(' · ')}</small>;
}
