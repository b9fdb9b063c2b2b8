import { useEffect, useRef, useState } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { isSame } from '#core/values/isSame.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useNewestNotice } from '#notifications/inbox/useNewestNotice.ts';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import { productService } from './productService.ts';
import type { PublishedProduct } from './publishedProduct.ts';

/** In milliseconds: its business may change what it costs, or take it back, at any time. */
const pause = 30_000;

export const isAboutProduct = ({ context }: NotificationItem): boolean => context.kind === 'product';

/** What a page has read last, for the dialogs over it: they stay open while a business changes its product. */
export type LatestProduct = ReadableStore<PublishedProduct | undefined>;

interface ReadProduct {
  /** The same for all variants of a product. */
  readonly address: string;
  readonly loaded: Loaded<PublishedProduct | 'missing'>;
  readonly known: PublishedProduct | undefined;
  readonly latest: LatestProduct;
}

/** Reads the product that an address names. */
export function useProduct(target: BusinessLinkTarget): ReadProduct {
  const address = [target.businessSlug, target.productSlug].join('/').toLowerCase();
  const first = useRef<{ address: string; defaultVariantId: string | null }>(undefined);
  async function read(): Promise<ServiceResult<PublishedProduct | 'missing'>> {
    const answer = await productService.getPublishedProduct(target);
    if (!answer.ok || answer.data === 'missing') return answer;
    // Whoever looks at the first variant goes on doing so when the business puts another one there.
    if (first.current?.address !== address) {
      first.current = { address, defaultVariantId: answer.data.defaultVariantId };
    }
    return { ok: true, data: { ...answer.data, defaultVariantId: first.current.defaultVariantId } };
  }
  const loaded = useLoaded(`${address} ${target.countryCode}`, read);
  const { reload } = loaded;
  // What can't be read just then is looked at the next time, and no notice moves the page under anybody's hands.
  async function look() {
    const now = await read();
    if (now.ok && !isSame(now.data, loaded.data)) reload();
  }
  useLookRegularly(look, pause);
  // Whoever follows the news of a lower price may have the product open already.
  useReloadAfter(useNewestNotice(isAboutProduct), reload);
  const known = loaded.state === 'there' && loaded.data !== 'missing' ? loaded.data : undefined;
  const [latest] = useState(() => createStore<PublishedProduct | undefined>(undefined));
  useEffect(() => latest.set(known), [latest, known]);
  return { address, loaded, known, latest };
}
