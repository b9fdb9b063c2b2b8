import { kept } from '#shell/kernel/kept.ts';

/** Whoever stays away longer begins at the top, in milliseconds. */
const longestDetour = 10 * 60_000;

function createReadingPlace() {
  let place: { readonly id: string; readonly leftAt: number } | undefined;
  const find = () => (place && Date.now() - place.leftAt < longestDetour ? place.id : undefined);
  return {
    remember(id: string): void {
      place = { id, leftAt: Date.now() };
    },
    find,
    take(): string | undefined {
      const id = find();
      place = undefined;
      return id;
    },
  };
}

/** The post from which somebody went to its channel: when they come back, they read on there. */
export const readingPlace = kept('feedReadingPlace', createReadingPlace);
