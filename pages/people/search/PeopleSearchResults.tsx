import { FoundPersonActions } from './FoundPersonActions.tsx';
import { PersonRow } from './PersonRow.tsx';
import type { PersonSearchResult } from './peopleSearchService.ts';
import { usePeopleSearch } from './usePeopleSearch.ts';
import type { PersonActionHandlers } from './usePersonActions.ts';

export interface PeopleSearchResultsProps extends PersonActionHandlers {
  /** As it is written; too short ones find nobody. */
  query: string;
  /** Makes each name a button. */
  onSelectPerson?: (person: PersonSearchResult) => void;
}

/** Those who fit what somebody writes, with the next step towards each. Shows nothing while there is nobody. */
export function PeopleSearchResults({ query, onSelectPerson, ...actions }: PeopleSearchResultsProps) {
  const found = usePeopleSearch(query);
  if (found.state !== 'there' || !found.data.length) return null;
  return (
    <ul className="people-rows" aria-live="polite">
      {found.data.map(person => (
        <PersonRow
          key={person.userId}
          person={person}
          detail={`@${person.username}`}
          onOpen={onSelectPerson && (() => onSelectPerson(person))}
        >
          <FoundPersonActions person={person} {...actions} />
        </PersonRow>
      ))}
    </ul>
  );
}
