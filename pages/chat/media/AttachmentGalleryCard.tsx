import { useRef } from 'react';
import { UntilBack } from '#core/network/UntilBack.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNearView } from '#ui/lists/useNearView.ts';
import { MediaGrid } from '#ui/media/MediaGrid.tsx';
import type { WorkspaceAttachment } from '../history/workspaceMessage.ts';
import { AttachmentNotice } from './gallery/AttachmentNotice.tsx';
import { PlayableFilm } from './gallery/PlayableFilm.tsx';
import { type ShownAttachment, useAttachmentAccess } from './gallery/useAttachmentAccess.ts';
import './AttachmentGalleryCard.css';

interface AttachmentGalleryCardProps {
  /** What the button of a picture is called; usually that it opens it. */
  nameTile?: ((name: string) => string) | undefined;
  attachments: readonly WorkspaceAttachment[];
  /** The gallery holds all images of the card. A film is alone in it. */
  onOpenImage: (image: WorkspaceAttachment, gallery: readonly WorkspaceAttachment[]) => void;
}

const visibleTiles = 9;
/** Among more, a film has no room for its controls: it opens large, as pictures do. */
const playableTiles = 2;

/** The pictures and videos that came with a message. Files that nobody has found to be safe are not shown. */
export function AttachmentGalleryCard({ attachments, onOpenImage, ...props }: AttachmentGalleryCardProps) {
  const { t } = useTranslation('feed');
  const { nameTile = name => t('media.open', { name }) } = props;
  const card = useRef<HTMLDivElement>(null);
  const isNear = useNearView(card, { margin: 600, once: true });
  const { shown, renew, findFreshAddress, tryAgain, scanAgain } = useAttachmentAccess(attachments, isNear);
  if (!shown.length) return null;

  const extra = shown.length - visibleTiles;
  const last = shown[visibleTiles - 1];
  const tiles = shown.map(file => {
    const name = file.alt;
    const alt = extra > 0 && file === last ? t('media.openOverflow', { name, extra }) : nameTile(name);
    return { ...file, url: file.address ?? '', alt, file, isVideo: file.type === 'video' };
  });
  const drawOther = ({ file }: { file: ShownAttachment }) => {
    if (file.state !== 'ready') {
      const notice = <AttachmentNotice file={file} onScanAgain={() => void scanAgain(file)} />;
      return file.state === 'broken' ? <UntilBack onBack={() => tryAgain(file)}>{notice}</UntilBack> : notice;
    }
    if (file.type !== 'video' || shown.length > playableTiles) return undefined;
    return (
      <PlayableFilm film={file} onError={() => void renew(file)} findFreshAddress={() => findFreshAddress(file)} />
    );
  };
  return (
    <div ref={card} className="chat-gallery">
      <MediaGrid
        label={t('media.count', { count: shown.length })}
        items={tiles}
        max={visibleTiles}
        onOpen={({ file }) =>
          onOpenImage(file, file.type === 'video' ? [file] : shown.filter(other => other.type === 'image'))
        }
        onError={({ file }) => void renew(file)}
      >
        {drawOther}
      </MediaGrid>
    </div>
  );
}
