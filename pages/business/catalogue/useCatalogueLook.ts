import { useState } from 'react';

type CatalogueLayout = 'grid' | 'list';

/** How somebody looks through the products of a business. Whoever shows other things in between keeps it. */
export function useCatalogueLook() {
  const [layout, setLayout] = useState<CatalogueLayout>('grid');
  const [search, setSearch] = useState('');
  return { layout, setLayout, search, setSearch };
}
