/*
 * Draws one creator of the monthly ranking, with a button to their profile and one that unfolds
 * their supporters. Whether the row is open is decided by the parent; the row only reports the
 * click. The supporters are a component of their own that is mounted while the row is open, so
 * nobody's supporters are asked for before somebody wants to see them.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { type RankedCreator, supportLeagueService } from '../supportLeagueService.ts';

interface RankedCreatorRowProps {
  creator: RankedCreator;
  /**
   * The month the ranking was read for, as `2026-12-01`. The supporters are asked for the same
   * one, so they belong to the points in the row.
   */
  monthStart: string;
  /**
   * Counts from 1 and is given by the caller, since a `RankedCreator` carries no place.
   */
  place: number;
  /** Shows who supported them. */
  isOpen: boolean;
  /**
   * Has to change `isOpen` in the parent, as the row keeps no state for it.
   */
  onToggle(): void;
  /** The person goes to the creator's profile. */
  onLeave(): void;
}

export function RankedCreatorRow(props: RankedCreatorRowProps) {
  const { creator, monthStart, place, isOpen, onToggle, onLeave } = props;
  const { t, locale } = useTranslation('publisher');
  const shell = useShell();
  const { creatorId: userId, displayName, username, rankingPoints } = creator;
  // Missing names arrive as empty strings, not as null, so `||` is needed here: an empty display
  // name with the username `dora` gives `dora`, and two empty ones give the dash.
  const name = displayName || username || '—';
  const person = { userId, displayName: name, username };
  async function open() {
    // The list is left only if the profile did open; otherwise it stays where it is.
    if (await openProfile(shell, userId, person)) onLeave();
  }
  return (
    <li>
      <div>
        <b>{writeNumber(place, locale)}</b>
        <button type="button" onClick={() => void open()}>
          <MemberAvatar member={person} size={34} imageAlt="" />
          <strong>{name}</strong>
        </button>
        <span>{t('ranking.points', { count: rankingPoints, points: writeNumber(rankingPoints, locale) })}</span>
        <IconButton
          icon={isOpen ? 'chevronUp' : 'chevronDown'}
          size="s"
          label={`${t('ranking.supporters')} · ${name}`}
          aria-expanded={isOpen}
          onClick={onToggle}
        />
      </div>
      {isOpen && <Supporters userId={userId} monthStart={monthStart} />}
    </li>
  );
}

function Supporters({ userId, monthStart }: { userId: string; monthStart: string }) {
  const { t, locale } = useTranslation('publisher');
  const supporters = useLoaded(userId, () => supportLeagueService.listSupporters(userId, monthStart));
  // An empty list has two meanings, and `isHidden` picks the sentence for it. Points are compared
  // with null, so a 0 is still written, while amounts kept private leave no trace. The rank is the
  // React key and must differ within one list.
  return (
    <WhenLoaded loaded={supporters} skeleton={<Skeleton shape="line" rows={3} />}>
      {({ isHidden, entries }) =>
        entries.length ? (
          <ol aria-label={t('ranking.supporters')}>
            {entries.map(({ rank, name, rankingPoints: points }) => (
              <li key={rank}>
                <b>{writeNumber(rank, locale)}</b>
                <span>{name ?? t('ranking.anonymous')}</span>
                {points !== null && (
                  <small>{t('ranking.points', { count: points, points: writeNumber(points, locale) })}</small>
                )}
              </li>
            ))}
          </ol>
        ) : (
          <p>{t(isHidden ? 'ranking.keptPrivate' : 'ranking.noSupporters')}</p>
        )
      }
    </WhenLoaded>
  );
}
