import { clock } from '#core/realtime/clock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';

const minute = 60_000;
/** So long after its start an event counts as just beginning. */
const justBegun = 10 * minute;

/** How soon an event begins. Nothing once it goes on, or when it doesn't take place. */
export function EventCountdown({ event }: { event: Pick<CommunityEvent, 'startsAt' | 'cancelledAt'> }) {
  const { t } = useTranslation('events');
  useStoreValue(clock);
  const left = Date.parse(event.startsAt) - Date.now();
  if (event.cancelledAt || left < -justBegun) return null;
  const [minutes, hours] = [Math.floor(left / minute), Math.floor(left / minute / 60)];
  const days = Math.floor(hours / 24);
  const text =
    left <= 0
      ? t('countdown.startingNow')
      : days > 0
        ? t('countdown.days', { days, hours: hours % 24 })
        : hours > 0
          ? t('countdown.hours', { hours, minutes: minutes % 60 })
          : t('countdown.minutes', { minutes });
  return <span className="communities-event-countdown">{text}</span>;
}
