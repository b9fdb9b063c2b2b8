import { use } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { DeskFrameContext } from './frame/deskFrame.ts';

/** Reads something again when the person wants to see the desk anew. */
export const useDeskRefresh = (reload: () => void) => useReloadAfter(useStoreValue(use(DeskFrameContext).turn), reload);
