import { useState } from 'react';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { ProductEditor } from './editing/ProductEditor.tsx';
import { ProductShelf } from './shelf/ProductShelf.tsx';

/** The products of a business, for those who write them: all of them, or one under one's hands. */
export function ProductsSection({
  business,
  onWork,
  mayChange,
}: Pick<OwnerSectionProps, 'business' | 'onWork' | 'mayChange'>) {
  const [open, setOpen] = useState<{ productId: string | null }>();
  if (!open) {
    const { organizationId } = business;
    return (
      <ProductShelf organizationId={organizationId} mayAdd={mayChange} onOpen={productId => setOpen({ productId })} />
    );
  }
  return <ProductEditor {...open} business={business} onWork={onWork} onClose={() => setOpen(undefined)} />;
}
