/*
 * Turns variants, media, sources and attributes into options with an id and a readable label, so
 * that fields can offer them for choice. Whatever has no words of its own gets a number or a
 * general name, so a label isn't left blank.
 */
import type { Option } from '#ui/choices/option.ts';
import type { ProductTranslator } from '../productText.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';

/** What the parts of a product call each other. */
export interface DetailChoices {
  readonly variants: readonly Option[];
  readonly media: readonly Option[];
  readonly sources: readonly Option[];
  readonly attributes: readonly Option[];
}

export const listMedia = (
  media: StructuredProductDetails['mediaAssignments'],
  t: ProductTranslator,
  numbered: 'media.numbered' | 'media.saved' = 'media.numbered',
): readonly Option[] =>
  media.map((one, index) => {
    const words = wordsOf(one);
    // Counts from 1 by the place in the whole list, so moving a picture changes its number.
    const number = t(numbered, { number: index + 1 });
    // Each variant may have a picture of the same thing.
    const isShared = media.some(other => other !== one && wordsOf(other) === words);
    // If the first and third picture both say "Red bowl", they are told apart by the numbers 1 and
    // 3 before the words. Words that occur once stand alone.
    return { value: one.mediaId, label: words && isShared ? `${number} · ${words}` : words || number };
  });
/**
 * An empty alternative text gives way to the caption too, not just a missing one.
 */
const wordsOf = ({ altText, caption }: StructuredProductDetails['mediaAssignments'][number]) => altText || caption;

/**
 * Notes of sources are cut to 55 characters to keep the labels short.
 */
export function listChoices(
  details: Pick<StructuredProductDetails, 'variants' | 'mediaAssignments' | 'sourceObservations' | 'specifications'>,
  t: ProductTranslator,
): DetailChoices {
  // The groups are flattened: a choice names an attribute by its id alone, whatever group it is
  // in.
  const attributes = details.specifications.items.flatMap(group => group.attributes);
  return {
    variants: details.variants.map(({ id, title }) => ({ value: id, label: title || t('variant.untitled') })),
    media: listMedia(details.mediaAssignments, t),
    sources: details.sourceObservations.map(({ id, note }, index) => ({
      value: id,
      label: [t('source.numbered', { number: index + 1 }), note.slice(0, 55)].filter(Boolean).join(' · '),
    })),
    attributes: attributes.map(({ id, label }) => ({ value: id, label: label || t('attribute.untitled') })),
  };
}
