import emblem from './emblem.svg';
import logo from './logo.svg';

/** The product's name, and addresses for image sources. Where markup will do, `BrandMark` is sharper in its colours. */
export const brandAssets = { name: 'Corvela', logo, emblem } as const;
