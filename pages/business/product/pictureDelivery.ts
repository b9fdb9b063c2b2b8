import { id, one, record, type ValueOf } from '#core/values/replyFields.ts';

const picture = { productId: id, revisionId: id, mediaId: id };

/** A picture of a product, as it was published with one of its revisions. */
export const publishedPicture = record(picture);
export type PublishedPicture = ValueOf<typeof publishedPicture>;

/** The same, where a reply also says what it describes. */
export const pictureDelivery = record({ kind: one('zuvan_product_media'), ...picture });

/** Everybody can read what lies there. */
export const publishedPictures = 'business-product-media';
export const publishedPicturePath = ({ productId, revisionId, mediaId }: PublishedPicture): string =>
  `${productId}/${revisionId}/${mediaId}`;
