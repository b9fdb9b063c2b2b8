import { exactRecord, type Field, field, id, list, text, type ValueOf } from '#core/values/replyFields.ts';

export const mostSlides = 3;
export const mostScenes = 16;
export const mostPlaced = 5;
export const mostChips = 8;
/** How long each text may be. */
export const longestInPresentation = { headline: 160, title: 160, description: 2_000, chip: 80 } as const;

/** A part of a picture's width or height. */
const fraction = field('a fraction', (value): value is number => typeof value === 'number' && value >= 0 && value <= 1);
const width = field('a width', (value): value is number => typeof value === 'number' && value > 0 && value <= 1);

/** Raises for a list in which one thing stands twice. */
const unique =
  <Item>(read: Field<readonly Item[]>, ...names: readonly (keyof Item)[]): Field<readonly Item[]> =>
  (value, path) => {
    const items = read(value, path);
    for (const name of names) {
      if (new Set(items.map(item => item[name])).size < items.length) throw new TypeError(`${path} names one twice`);
    }
    return items;
  };

/** A product that stands out on the page of its business. */
const slide = exactRecord({
  id,
  productId: id,
  headline: text(longestInPresentation.headline),
  description: text(longestInPresentation.description),
  chips: list(text(longestInPresentation.chip), mostChips),
});

/** A product in a setup: where its picture lies, and where the number that leads to it. */
const placed = exactRecord({
  productId: id,
  x: fraction,
  y: fraction,
  imageX: fraction,
  imageY: fraction,
  imageWidth: width,
});

/** Products that belong together, as one picture. */
const scene = exactRecord({
  id,
  title: text(longestInPresentation.title),
  description: text(longestInPresentation.description),
  items: unique(list(placed, mostPlaced), 'productId'),
});

const nothing = field('nothing', value => value === null);

export const slides = unique(list(slide, mostSlides), 'id', 'productId');
export const scenes = unique(list(scene, mostScenes), 'id');

/** How a business presents itself on its page. */
export const presentationContent = exactRecord({ cover: nothing, slides, scenes });

export type Slide = ValueOf<typeof slide>;
export type PlacedProduct = ValueOf<typeof placed>;
export type Scene = ValueOf<typeof scene>;
export type PresentationContent = ValueOf<typeof presentationContent>;

export const emptyPresentation: PresentationContent = { cover: null, slides: [], scenes: [] };

/** Setups without a product can be written, but not saved. */
export const isWhole = ({ scenes }: PresentationContent): boolean => scenes.every(({ items }) => items.length > 0);

/** Without what is only there while somebody types. */
export const tidyChips = (content: PresentationContent): PresentationContent => ({
  ...content,
  slides: content.slides.map(slide => ({
    ...slide,
    chips: slide.chips.map(chip => chip.trim()).filter(chip => chip !== ''),
  })),
});

export const listProducts = ({ slides, scenes }: PresentationContent): readonly string[] => [
  ...new Set([...slides, ...scenes.flatMap(({ items }) => items)].map(({ productId }) => productId)),
];
