import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ProductEditorState } from './editedProduct.ts';

const storageKey = 'zuvan.unsavedProducts.v1';

type Unsaved = Pick<ProductEditorState, 'base' | 'now' | 'baseVersion'>;

/**
 * What the person has typed of products and not saved yet, by the id of the product, or of the business for a new one. It
 * survives a restart, and goes when they leave it behind or sign out.
 */
export const unsavedProducts = kept('unsavedProducts', ({ userId }) => {
  const own = createPersonalStorage(userId);
  return {
    read(id: string): Unsaved | undefined {
      const found = own.read(storageKey)[id];
      return isRecord(found) ? (found as unknown as Unsaved) : undefined;
    },
    keep({ base, now, baseVersion }: ProductEditorState, id: string): void {
      own.write(storageKey, { ...own.read(storageKey), [id]: { base, now, baseVersion } });
    },
    forget(id: string): void {
      const { [id]: forgotten, ...others } = own.read(storageKey);
      if (forgotten) own.write(storageKey, others);
    },
  };
});
