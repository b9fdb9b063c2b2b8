import type { PlacedProduct } from '../presentationContent.ts';

const between = (least: number, value: number, most: number) => Math.min(Math.max(value, least), Math.max(least, most));

/** How high a picture is for each part of the setup's width: it is 4 : 3, and the setup 680 : 440. */
const height = (3 / 4) * (680 / 440);

/** Three in a row, and two below them. */
export function placeNext(productId: string, before: number): PlacedProduct {
  const column = before % 3;
  const row = Math.floor(before / 3);
  return {
    productId,
    x: 0.2 + column * 0.3,
    y: 0.4 + row * 0.25,
    imageX: 0.05 + column * 0.3,
    imageY: 0.2 + row * 0.3,
    imageWidth: 0.3,
  };
}

/** Moves a product with its number, as far as its picture stays within the setup. */
export function movePicture(item: PlacedProduct, byX: number, byY: number): PlacedProduct {
  const imageX = between(0, item.imageX + byX, 1 - item.imageWidth);
  const imageY = between(0, item.imageY + byY, 1 - item.imageWidth * height);
  return { ...item, imageX, imageY, ...follow(item, imageX - item.imageX, imageY - item.imageY) };
}

const follow = ({ x, y }: PlacedProduct, byX: number, byY: number) => ({
  x: between(0, x + byX, 1),
  y: between(0, y + byY, 1),
});

export const movePoint = (item: PlacedProduct, byX: number, byY: number): PlacedProduct => ({
  ...item,
  ...follow(item, byX, byY),
});
