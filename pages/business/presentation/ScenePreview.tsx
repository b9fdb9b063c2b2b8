import type { PointerEvent, ReactNode } from 'react';
import { CataloguePicture } from '../catalogue/CataloguePicture.tsx';
import type { CatalogueItem } from '../catalogue/catalogueService.ts';
import type { PlacedProduct } from './presentationContent.ts';
import './ScenePreview.css';

interface ScenePreviewProps {
  items: readonly PlacedProduct[];
  products: readonly CatalogueItem[];
  /** What it is called where it is nothing but a picture. */
  label?: string;
  /** For somebody who arranges them. */
  onGrab?: (event: PointerEvent<HTMLElement>, item: PlacedProduct) => void;
  /** The point of each product, at `placeOf` it. */
  children: (item: PlacedProduct, number: number) => ReactNode;
}

const percent = (part: number) => `${part * 100}%`;

export const placeOf = ({ x, y }: PlacedProduct) => ({ left: percent(x), top: percent(y) });

/** Products as they lie together in one picture, each with a numbered point. */
export function ScenePreview({ items, products, label, onGrab, children }: ScenePreviewProps) {
  return (
    <div className="business-setup-picture" {...(label && { role: 'img', 'aria-label': label })}>
      {items.map(item => (
        <span
          key={item.productId}
          className="business-setup-part"
          style={{ left: percent(item.imageX), top: percent(item.imageY), width: percent(item.imageWidth) }}
          onPointerDown={onGrab && (event => onGrab(event, item))}
        >
          <CataloguePicture image={products.find(({ productId }) => productId === item.productId)?.image ?? null} />
        </span>
      ))}
      {items.map((item, index) => children(item, index + 1))}
    </div>
  );
}
