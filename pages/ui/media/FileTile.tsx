import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageAudio, PageImage, PageVideo } from './PageMedia.tsx';
import './FileTile.css';

interface FileTileProps {
  name: string;
  /** Its preview; a file without one shows an icon. */
  pictureUrl?: string | undefined;
  isVideo?: boolean | undefined;
  /** Can be heard before it goes. */
  isSound?: boolean | undefined;
  onRemove: () => void;
  removeLabel: string;
}

/** A file that goes with the message that somebody is writing. */
export const FileTile = ({ name, pictureUrl, isVideo, isSound, onRemove, removeLabel }: FileTileProps) => (
  <div className="ui-file-tile" data-sound={isSound} title={name}>
    {isVideo && <PageVideo src={pictureUrl} aria-label={name} muted />}
    {isSound && <PageAudio src={pictureUrl} aria-label={name} />}
    {!isVideo && !isSound && pictureUrl && <PageImage src={pictureUrl} alt={name} />}
    {!pictureUrl && <Icon name="document" title={name} />}
    <IconButton icon="close" label={removeLabel} size="s" onClick={onRemove} />
  </div>
);
