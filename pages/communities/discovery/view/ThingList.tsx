import { highlightMatch } from '#ui/lists/highlightMatch.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { FoundThing } from '../discoverySources.ts';
import './ThingList.css';

interface ThingListProps {
  things: readonly FoundThing[];
  /** What was searched for. */
  query?: string;
}

/** People, streams, clips or events in rows. */
export const ThingList = ({ things, query = '' }: ThingListProps) => (
  <ul className="communities-things">
    {things.map(thing => (
      <li key={thing.id}>
        <ListRow
          data-discovery-action
          start={thing.start}
          title={highlightMatch(thing.title, query)}
          detail={highlightMatch(thing.detail, query)}
          onClick={thing.open}
        />
        {thing.actions}
      </li>
    ))}
  </ul>
);
