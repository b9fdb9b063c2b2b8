import { serverClock } from '#core/backend/serverClock.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { reminderMinutes } from '../../events/eventReminderService.ts';
import { isShareable } from '../../events/eventShareService.ts';
import { loadShareDialog } from './EventShareMenu.tsx';
import './TellPeople.css';

/** Whoever has just planned something learns who hears of it by itself, until others come. */
export function TellPeople({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { dialogs } = useShell();
  const { status, startsAt, attendeeCount, currentUserRsvp } = event;
  const others = attendeeCount - Number(currentUserRsvp === 'going');
  if (status !== 'published' || Date.parse(startsAt) < serverClock.now() || others > 0) return null;
  const share = { label: t('share.toChannel'), onSelect: () => void dialogs.open(loadShareDialog, { event }) };
  return (
    <Notice icon="megaphone" className="communities-event-who-hears" action={isShareable(event) ? share : undefined}>
      {t('detail.whoHears', { count: reminderMinutes })}
    </Notice>
  );
}
