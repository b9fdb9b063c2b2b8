import type { MouseEvent, ReactNode } from 'react';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { FriendPerson } from '../relations/friendState.ts';
import './PersonRow.css';

interface PersonRowProps {
  person: FriendPerson;
  detail: string;
  /** Stands below it. */
  note?: string;
  /** Of the face. */
  size?: number;
  /** Makes the face and the name a button. */
  onOpen?: ((event: MouseEvent<HTMLElement>) => void) | undefined;
  /** For when the name alone doesn't say what that does. */
  label?: string | undefined;
  /** The next step towards them, at the end. */
  children?: ReactNode;
}

/** Somebody in a list of people, who may be strangers. */
export function PersonRow({ person, detail, note, size = 34, onOpen, label, children }: PersonRowProps) {
  const identity = (
    <>
      <MemberAvatar member={person} size={size} imageAlt="" />
      <span>
        <strong>{person.displayName}</strong>
        <small>{detail}</small>
        {note && <small>{note}</small>}
      </span>
    </>
  );
  return (
    <li className="people-row ui-voiced">
      {onOpen ? (
        <button type="button" aria-label={label} onClick={onOpen}>
          {identity}
        </button>
      ) : (
        <div>{identity}</div>
      )}
      {children}
    </li>
  );
}
