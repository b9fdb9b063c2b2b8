import { IconButton } from '#ui/controls/IconButton.tsx';
import { PageVideo } from '#ui/media/PageMedia.tsx';
import { useDownload } from '../useDownload.ts';
import type { ShownAttachment } from './useAttachmentAccess.ts';
import './PlayableFilm.css';

interface PlayableFilmProps {
  film: ShownAttachment;
  onError(): void;
  findFreshAddress(): Promise<string | undefined>;
}

/** A film that plays where it stands. Its player would save it from an address that may have ended, and not say so. */
export function PlayableFilm({ film, onError, findFreshAddress }: PlayableFilmProps) {
  const { download, isDownloading, verb } = useDownload(film, film.address ?? '', findFreshAddress);
  return (
    <>
      <PageVideo src={film.address} aria-label={film.alt} controls controlsList="nodownload" onError={onError} />
      <div className="chat-film-tools">
        <IconButton icon="download" size="s" label={verb} disabled={isDownloading} onClick={() => void download()} />
      </div>
    </>
  );
}
