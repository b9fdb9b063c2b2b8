import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingSession } from '../../session/meetingSession.ts';
import { MeetingParticipantTile } from './MeetingParticipantTile.tsx';
import './Seats.css';

interface SeatsProps {
  identities: readonly string[];
  /** `lead`: the first large, the others in a strip. `podium`: the first takes two thirds. `strip`: all in one row. */
  arrangement?: 'grid' | 'lead' | 'podium' | 'strip';
}

/** The people on screen. */
export function Seats({ identities, arrangement = 'grid' }: SeatsProps) {
  const { t } = useTranslation('meetings');
  // Of all, not only of those for whom there is room.
  const count = useShellValue(
    shell => shell.use(meetingSession),
    ({ participants }) => participants.length,
  );
  return (
    <ul
      className="meetings-seats"
      data-arrangement={arrangement}
      aria-label={t('stage.people', { count })}
      style={{ '--columns': countColumns(identities.length), '--others': Math.max(1, identities.length - 1) }}
    >
      {identities.map(identity => (
        <li key={identity}>
          <MeetingParticipantTile identity={identity} />
        </li>
      ))}
    </ul>
  );
}

/** As many columns as rows, up to four. */
const countColumns = (people: number): number => Math.min(4, Math.ceil(Math.sqrt(Math.max(1, people))));
