/** Where pictures wait until somebody has made sure of them. */
export const pictureBucket = 'business-product-quarantine';
export const pictureTypes = ['image/png', 'image/jpeg', 'image/webp'] as const;
type PictureType = (typeof pictureTypes)[number];

/** In bytes: 4 MiB. */
export const largestPicture = 4_194_304;

const endings: Readonly<Record<PictureType, string>> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/webp': 'webp',
};

interface PicturePlace {
  readonly organizationId: string;
  readonly productId: string;
  readonly mediaId: string;
  readonly mimeType: PictureType;
}

export const picturePath = ({ organizationId, productId, mediaId, mimeType }: PicturePlace): string =>
  `organizations/${organizationId}/products/${productId}/${mediaId}.${endings[mimeType]}`;
