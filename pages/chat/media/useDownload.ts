import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { deriveDownloadFileName } from './saving/deriveDownloadFileName.ts';
import { downloadImage } from './saving/downloadImage.ts';

type NamedFile = Parameters<typeof deriveDownloadFileName>[0];

/** Saves a file that came with a message. `renew` finds another address in place of one that has ended. */
export function useDownload(file: NamedFile, address: string, renew: () => Promise<string | undefined>) {
  const { t } = useTranslation('feed');
  const [isDownloading, setDownloading] = useState(false);
  const save = async (from: string | undefined) =>
    Boolean(from) && downloadImage(from!, deriveDownloadFileName(file, from!));
  return {
    isDownloading,
    /** What its button says. */
    verb: t(isDownloading ? 'media.downloading' : 'media.download'),
    async download(): Promise<void> {
      setDownloading(true);
      if (!((await save(address)) || (await save(await renew())))) pushToast(t('media.brokenBody'), 'error');
      setDownloading(false);
    },
  };
}
