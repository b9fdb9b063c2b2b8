import type { SellerSource, StructuredProduct } from '../reviewRecords.ts';

/** Sizes have no id of their own. */
export const nameSize = ({ variantId, mediaId }: { variantId: string | null; mediaId: string | null }) =>
  `${variantId} ${mediaId}`;

/** From where a business knows each thing that it says, by the name of the row in which that stands. */
export function findSources(structured: StructuredProduct | null): ReadonlyMap<string, SellerSource> {
  if (!structured) return new Map();
  const { sourceObservations, offers, specifications, conditions, dimensions } = structured;
  const rows = [
    ...offers,
    ...(specifications?.items.flatMap(({ attributes }) => attributes) ?? []),
    ...(conditions?.items ?? []),
    ...(dimensions?.items.map(size => ({ id: nameSize(size), observationId: size.observationId })) ?? []),
  ];
  return new Map(
    rows.flatMap(({ id, observationId }) => {
      const source = sourceObservations.find(one => one.id === observationId);
      return id && source ? [[id, source]] : [];
    }),
  );
}
