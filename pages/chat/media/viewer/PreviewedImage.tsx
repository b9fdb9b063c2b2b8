import { type MouseEvent, useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DesktopContextMenu } from '#ui/layers/DesktopContextMenu.tsx';
import { PageImage, PageVideo } from '#ui/media/PageMedia.tsx';
import type { PreviewImage, RenewAddress } from '#ui/media/previewImage.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { attachmentQuarantineService } from '../../files/attachmentQuarantineService.ts';
import { useDownload } from '../useDownload.ts';

interface PreviewedImageProps {
  image: PreviewImage;
  position: string | undefined;
  renewAddress: RenewAddress;
}

export function PreviewedImage({ image, position, renewAddress }: PreviewedImageProps) {
  const { t } = useTranslation('feed');
  const [renewed, setRenewed] = useState<string>();
  const [isBroken, setBroken] = useState(false);
  const [menu, setMenu] = useState<{ x: number; y: number }>();
  const address = renewed ?? (image.publicUrl || image.url);
  const access = attachmentQuarantineService.getAccessDecision({ ...image, url: address, publicUrl: address });
  const isShown = access.canRender && !isBroken;

  /** Once: a fresh address that fails isn't worth another. */
  async function renew(): Promise<string | undefined> {
    const fresh = renewed ? undefined : await renewAddress(image);
    if (fresh) setRenewed(fresh);
    return fresh;
  }
  async function repair(): Promise<void> {
    if (!(await renew())) setBroken(true);
  }
  const findMissing = useEffectEvent(() => void (isShown && !address && repair()));
  useEffect(() => findMissing(), []);

  const { download, isDownloading, verb } = useDownload(image, address, renew);
  const media = {
    src: address || undefined,
    onError: () => void repair(),
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      setMenu(eventPoint(event));
    },
  };
  return (
    <>
      {isShown && image.type === 'video' && (
        <PageVideo {...media} aria-label={image.alt} controls controlsList="nodownload" autoPlay />
      )}
      {isShown && image.type !== 'video' && <PageImage {...media} alt={image.alt} />}
      {!isShown && (
        <ErrorStateCard
          state="empty"
          icon="image"
          title={isBroken ? t('media.broken') : access.title}
          description={isBroken ? t('media.brokenBody') : access.message}
        />
      )}
      <figcaption>
        {position && <span>{position}</span>}
        {isShown && (
          <Button icon="download" busy={isDownloading} onClick={() => void download()}>
            {verb}
          </Button>
        )}
      </figcaption>
      {menu && (
        <DesktopContextMenu
          {...menu}
          ariaLabel={t('media.actions')}
          items={[{ icon: 'download', label: verb, disabled: isDownloading, onSelect: () => void download() }]}
          onClose={() => setMenu(undefined)}
        />
      )}
    </>
  );
}
