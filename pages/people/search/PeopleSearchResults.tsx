import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PersonActions } from './PersonActions.tsx';
import type { FoundPerson } from './peopleSearch.ts';
import { usePeopleSearch } from './usePeopleSearch.ts';
import type { PersonActionHandlers } from './usePersonActions.ts';
import './PeopleSearchResults.css';

export interface PeopleSearchResultsProps extends PersonActionHandlers {
  /** As it is written; too short ones find nobody. */
  query: string;
  /** Makes each name a button. */
  onSelectPerson?: (person: FoundPerson) => void;
}

/** Those who fit what somebody writes, with the next step towards each. Shows nothing while there is nobody. */
export function PeopleSearchResults({ query, onSelectPerson, ...actions }: PeopleSearchResultsProps) {
  const found = usePeopleSearch(query);
  if (found.state !== 'there' || !found.data.length) return null;
  return (
    <ul className="people-results" aria-live="polite">
      {found.data.map(person => {
        const identity = (
          <>
            <MemberAvatar member={person} size={34} imageAlt="" />
            <span>
              <strong>{person.displayName}</strong>
              <small>@{person.username}</small>
            </span>
          </>
        );
        return (
          <li key={person.userId}>
            {onSelectPerson ? (
              <button type="button" className="people-result" onClick={() => onSelectPerson(person)}>
                {identity}
              </button>
            ) : (
              <div className="people-result">{identity}</div>
            )}
            <PersonActions person={person} {...actions} />
          </li>
        );
      })}
    </ul>
  );
}
