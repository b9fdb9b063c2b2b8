import type { CatalogueItem } from '../../catalogue/catalogueService.ts';

/** Where products lead. Without these they are only looked at. */
export interface ProductWays {
  onOpen?: ((product: CatalogueItem) => void) | undefined;
  /** Shows it without leaving the page. */
  onQuickView?: ((product: CatalogueItem) => void) | undefined;
}
