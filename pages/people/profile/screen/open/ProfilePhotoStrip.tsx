import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import type { PreviewImage } from '#ui/media/previewImage.ts';
import type { ProfilePhoto } from '../../../records/memberProfile.ts';
import './ProfilePhotoStrip.css';

const mostShown = 8;

/** What somebody has shared in pictures where the viewer may see it. Any of them leads to the others. */
export function ProfilePhotoStrip({ photos }: { photos: readonly ProfilePhoto[] }) {
  const { t } = useTranslation('profile');
  const { t: tCommunity } = useTranslation('community');
  const { overlays } = useShell();
  if (!photos.length) return null;
  const gallery = photos.map(({ id, url, title }, index): PreviewImage => {
    const alt = title ?? t('page.photo', { index: index + 1, total: photos.length });
    return { id, type: 'image', url, alt, mimeType: 'image/*', scanStatus: 'clean' };
  });
  return (
    <section aria-label={t('page.photos')}>
      <HorizontalMediaRail
        as="ul"
        className="people-page-photos"
        heading={
          <h2>
            {t('page.photos')} <small>{photos.length}</small>
          </h2>
        }
        leftLabel={tCommunity('places.previous')}
        rightLabel={tCommunity('places.next')}
      >
        {gallery.slice(0, mostShown).map((image, index) => (
          <li key={image.id}>
            <button type="button" onClick={() => overlays.openPreview(image, gallery)}>
              <PageImage
                src={photos[index]!.thumbnailUrl ?? image.url}
                alt={image.alt}
                loading="lazy"
                draggable={false}
              />
            </button>
          </li>
        ))}
      </HorizontalMediaRail>
    </section>
  );
}
