import { serverClock } from '#core/backend/serverClock.ts';
import { clock } from '#core/realtime/clock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';

const minute = 60_000;
/** So long after its start an event counts as just beginning. */
const justBegun = 10 * minute;

/** How soon an event begins. Nothing once it goes on, or when it doesn't take place. */
export function EventCountdown({ event }: { event: Pick<CommunityEvent, 'startsAt' | 'cancelledAt'> }) {
  const { t } = useTranslation('events');
  useStoreValue(clock);
  const left = Date.parse(event.startsAt) - serverClock.now();
  if (event.cancelledAt || left < -justBegun) return null;
  return <span className="communities-event-countdown">{writeTimeLeft(left, t)}</span>;
}

function writeTimeLeft(left: number, t: Translator<'events'>): string {
  if (left <= 0) return t('countdown.startingNow');
  const minutes = Math.floor(left / minute);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (days > 0) return t('countdown.days', { days, hours: hours % 24 });
  return hours > 0 ? t('countdown.hours', { hours, minutes: minutes % 60 }) : t('countdown.minutes', { minutes });
}
