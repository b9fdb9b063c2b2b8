import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { EventPreview } from '../../links/linkPreview.ts';
import { PlaceHeading } from './PlaceHeading.tsx';
import './card.css';

const states = { live: 'status.live', ended: 'status.ended', upcoming: 'filter.upcoming' } as const;

export function EventPreviewCard({ preview }: { preview: EventPreview }) {
  const { t } = useTranslation('events');
  const { features, navigation } = useShell();
  const { eventId, title, iconUrl, visibility, startsAt, eventState, communityName, context } = preview;
  const isPublic = visibility === 'public';
  const date = isPublic ? parseDate(startsAt) : null;
  const time = date && [dateTimeService.formatCompactDateTime(date), eventState && t(states[eventState])];
  const line = [...(time ?? []), communityName].filter(Boolean).join(' · ');
  return (
    <article className="chat-card" data-kind="event">
      <PlaceMark community={{ id: eventId, name: title, avatarUrl: iconUrl }} size={48} />
      <div>
        <PlaceHeading name={title} preview={preview}>
          {features.screenOf('events') && (
            <Button
              kind="soft"
              size="s"
              onClick={event => {
                event.stopPropagation();
                void navigation.open({ view: 'events', eventId });
              }}
            >
              {t('card.openDetails')}
            </Button>
          )}
        </PlaceHeading>
        {line && <small>{line}</small>}
        {isPublic && context && <p>{context}</p>}
      </div>
    </article>
  );
}
