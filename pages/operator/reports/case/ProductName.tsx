import { useEffect } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { mayHaveLostAccess } from '../../center/useAccessCheck.ts';
import { productMediaReviewService } from '../../review/productMediaReviewService.ts';

/** What reported products are called. */
const productNames = kept('reportedProductNames', () => {
  const names = createStore<Readonly<Record<string, string | undefined>>>({});
  const asked = new Set<string>();
  return {
    names,
    async ask(productId: string) {
      if (asked.has(productId)) return;
      asked.add(productId);
      const answer = await productMediaReviewService.getProduct(productId);
      // Not everybody who decides about reports may read products. They see its id, as others do until it can be read.
      if (!answer.ok && !mayHaveLostAccess(answer.error)) asked.delete(productId);
      names.update(all => ({ ...all, [productId]: answer.ok ? answer.data.data.label : productId }));
    },
  };
});

interface ProductNameProps {
  productId: string;
  /** As far as the list says it already. */
  known: string | undefined;
}

export function ProductName({ productId, known }: ProductNameProps) {
  const { names, ask } = useShell().use(productNames);
  useEffect(() => {
    if (known === undefined) void ask(productId);
  }, [ask, productId, known]);
  const found = useStoreValue(names, all => all[productId]);
  return <bdi>{known ?? found}</bdi>;
}
