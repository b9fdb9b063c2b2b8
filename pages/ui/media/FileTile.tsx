import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { PageImage, PageVideo } from './PageMedia.tsx';
import { VoicePlayer } from './VoicePlayer.tsx';
import './FileTile.css';

interface FileTileProps {
  name: string;
  /** Its preview; a file without one shows an icon. */
  pictureUrl?: string | undefined;
  isVideo?: boolean | undefined;
  /** Can be heard before it goes. */
  isSound?: boolean | undefined;
  content?: Blob | undefined;
  onRemove: () => void;
  removeLabel: string;
}

/** A file that goes with the message that somebody is writing. */
export function FileTile({ name, pictureUrl, isVideo, isSound, content, onRemove, removeLabel }: FileTileProps) {
  const { play } = useUiTexts();
  return (
    <div className="ui-file-tile" data-sound={isSound} title={name}>
      {isVideo && <PageVideo src={pictureUrl} aria-label={name} muted />}
      {isSound && pictureUrl && <VoicePlayer src={pictureUrl} content={content} label={play} />}
      {!isVideo && !isSound && pictureUrl && <PageImage src={pictureUrl} alt={name} />}
      {!pictureUrl && <Icon name="document" title={name} />}
      <IconButton icon="close" label={removeLabel} size="s" onClick={onRemove} />
    </div>
  );
}
