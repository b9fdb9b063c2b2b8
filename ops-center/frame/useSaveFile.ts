import { offerDownload, untilDownloaded } from '#core/download/offerDownload.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { usePlanning } from './planningContext.ts';

/** Answers whether the file lies where somebody wanted it: they may choose no place, or one without room. */
export function useSaveFile(): (name: string, text: string) => Promise<boolean> {
  const { t } = usePlanning();
  return async (name, text) => {
    const end = offerDownload(name, text) ? await untilDownloaded() : 'interrupted';
    if (end === 'interrupted') pushToast(t('planNotWritten'), 'error');
    return end === 'completed';
  };
}
