import { changeOne } from '#core/state/changeRecords.ts';
import type { WorkspaceCategory } from '../records/workspaceCommunity.ts';
import { type Direction, isStoredCategory } from '../rules/channelCategories.ts';

/* Changes to the order of a community's own categories. The group of channels without one stays at the end. */

type Categories = readonly WorkspaceCategory[];

const changeStored = (categories: Categories, change: (stored: Categories) => Categories): Categories => {
  const stored = categories.filter(isStoredCategory);
  const next = change(stored);
  return next === stored ? categories : [...next, ...categories.filter(category => !isStoredCategory(category))];
};

const numbered = <Item extends { readonly position?: number }>(items: readonly Item[]): readonly Item[] =>
  items.map((item, position) => (item.position === position ? item : { ...item, position }));

/** The same list at either end and for an unknown id. */
function swapWithNeighbour<Item extends { readonly id: string; readonly position?: number }>(
  items: readonly Item[],
  id: string,
  direction: Direction,
): readonly Item[] {
  const from = items.findIndex(item => item.id === id);
  const to = direction === 'up' ? from - 1 : from + 1;
  const [item, neighbour] = [items[from], items[to]];
  return item && neighbour ? numbered(items.with(from, neighbour).with(to, item)) : items;
}

export const withCategory = (categories: Categories, category: WorkspaceCategory): Categories =>
  changeStored(categories, stored => [...stored, { position: stored.length, ...category }]);

export const withCategoryMoved = (categories: Categories, id: string, direction: Direction): Categories =>
  changeStored(categories, stored => swapWithNeighbour(stored, id, direction));

export const withChannelMoved = (categories: Categories, categoryId: string, channelId: string, direction: Direction) =>
  changeStored(categories, stored =>
    changeOne(stored, categoryId, category => {
      const channels = swapWithNeighbour(category.channels, channelId, direction);
      return channels === category.channels ? category : { ...category, channels };
    }),
  );

/** The channels go to the first category that remains; the last one can't be deleted. */
export const withoutCategory = (categories: Categories, id: string): Categories =>
  changeStored(categories, stored => {
    const gone = stored.find(category => category.id === id);
    const [heir, ...others] = stored.filter(category => category !== gone);
    if (!gone || !heir) return stored;
    const moved = gone.channels.map(channel => ({ ...channel, categoryId: heir.id }));
    return numbered([{ ...heir, channels: [...heir.channels, ...moved] }, ...others]);
  });
