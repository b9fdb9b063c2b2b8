import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';

interface ListedCategory {
  readonly category: Pick<WorkspaceCategory, 'id' | 'channels'>;
  readonly isOpen: boolean;
}

/** The height of an entry where entries are closest together. */
const leastHeight = 27;

/** The categories that the first picture of the list may show. It scrolls to the open channel, else it begins at its top. */
export function findFirstSeen(
  listed: readonly ListedCategory[],
  activeChannelId: string,
  height: number,
): ReadonlySet<string> {
  const room = Math.ceil(height / leastHeight);
  let rows = 0;
  let active = 0;
  const places = listed.map(({ category: { id, channels }, isOpen }) => {
    const first = rows;
    const place = channels.findIndex(channel => channel.id === activeChannelId);
    if (place >= 0) active = first + 1 + place;
    rows += 1 + (isOpen ? channels.length : 0);
    return { id, first, last: rows - 1 };
  });
  const seen = places.filter(({ first, last }) => first <= active + room && last >= active - room);
  return new Set(seen.map(({ id }) => id));
}
