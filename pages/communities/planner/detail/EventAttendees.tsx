import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useAttendance } from '../look/useAttendance.ts';
import { useAttendees } from '../look/useAttendees.ts';
import './EventAttendees.css';

const mostAtFirst = 6;
const most = 100;

/** Who comes, by face and name. Nothing for those who may only know how many. */
export function EventAttendees({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { overlays } = useShell();
  const attendance = useAttendance(event);
  const people = useAttendees([event], most)(event.id);
  const [isWhole, setWhole] = useState(false);
  const shown = isWhole || people.length <= mostAtFirst ? people : people.slice(0, mostAtFirst - 1);
  if (!people.length) return null;
  return (
    <ul className="communities-event-attendees" aria-label={attendance}>
      {shown.map(person => (
        <li key={person.userId}>
          <ListRow
            start={<MemberAvatar member={person} size={28} imageAlt="" />}
            title={person.displayName}
            onClick={press => overlays.openProfile(person, pointBeside(press))}
          />
        </li>
      ))}
      {shown.length < people.length && (
        <li>
          <Button size="s" kind="quiet" onClick={() => setWhole(true)}>
            {t('calendar.moreEvents', { count: people.length - shown.length })}
          </Button>
        </li>
      )}
    </ul>
  );
}
