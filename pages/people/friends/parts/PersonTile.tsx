import { type MouseEvent, type ReactNode, useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { useNames } from '../../media/useNames.ts';
import { useVerified } from '../../media/useVerified.ts';
import type { FriendPerson } from '../../relations/friendState.ts';
import './PersonTile.css';

interface PersonTileProps {
  person: FriendPerson;
  /** Left out for those of whom nobody knows. */
  status?: WorkspaceMember['status'];
  /** What they are up to, in their own words. */
  says?: string | undefined;
  /** Beside the name. */
  mark?: ReactNode;
  /** These are quiet, except with strangers: they show under the pointer and while the tile has the focus. */
  quietMark?: ReactNode;
  note?: string | undefined;
  tools?: ReactNode;
  /** For when it doesn't lead to their profile. */
  label?: string | undefined;
  onOpen(event: MouseEvent<HTMLElement>): void;
  onContextMenu?: (event: MouseEvent<HTMLElement>) => void;
  /** Their next step, below the name. */
  children?: ReactNode;
}

/** Somebody by their face. Whoever is away takes less room. */
export function PersonTile({
  person,
  status,
  says,
  mark,
  quietMark,
  note,
  tools,
  label,
  onOpen,
  onContextMenu,
  children,
}: PersonTileProps) {
  const { t } = useTranslation('common');
  const { displayName: name, username } = useNames(person.userId, person);
  const verified = useVerified(person.userId);
  const isAway = status === 'offline';
  // Hundreds of faces come up at once, and few of them are ever pointed at.
  const [hasTools, setHasTools] = useState(!status);
  const addTools = () => setHasTools(true);
  return (
    <li
      className="people-tile"
      data-away={isAway}
      data-stranger={!status}
      onPointerEnter={addTools}
      onFocus={addTools}
      onContextMenu={onContextMenu}
    >
      <MemberAvatar member={person} size={104} imageAlt="">
        {status && <Presence status={status} />}
      </MemberAvatar>
      {says && !isAway && (
        <p className="people-tile-says" title={says}>
          <span>{says}</span>
        </p>
      )}
      <div className="people-tile-name">
        <button type="button" data-arrow-stop aria-label={label ?? t('context.viewProfile', { name })} onClick={onOpen}>
          {name}
        </button>
        {verified && <VerifiedBadge {...verified} size="xs" />}
        {mark || (hasTools && quietMark)}
      </div>
      {/* Away is said by the heading and the ring, and would cut off a long name here. */}
      <small>{status && !isAway ? `@${username} · ${t(`status.${status}`)}` : `@${username}`}</small>
      {note && <small className="people-tile-note">{note}</small>}
      {hasTools && tools && <div className="people-tile-tools">{tools}</div>}
      {children}
    </li>
  );
}
