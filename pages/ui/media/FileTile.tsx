import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { PageAudio, PageImage, PageVideo } from './PageMedia.tsx';
import './FileTile.css';

interface FileTileProps {
  name: string;
  /** Its preview; a file without one shows an icon. */
  pictureUrl?: string | undefined;
  isVideo?: boolean | undefined;
  /** Can be heard before it goes. */
  isSound?: boolean | undefined;
  state: 'uploading' | 'ready' | 'failed';
  /** The state in words. */
  status: string;
  /** From 0 to 1. */
  progress?: number | undefined;
  onRemove: () => void;
  /** What the cross does while it is not simply "remove". */
  removeLabel?: string | undefined;
  onRetry?: (() => void) | undefined;
  retryLabel?: string | undefined;
}

/** A file on its way into a message. */
export function FileTile({
  name,
  pictureUrl,
  isVideo,
  isSound,
  state,
  status,
  progress,
  onRemove,
  removeLabel,
  onRetry,
  retryLabel,
}: FileTileProps) {
  const texts = useUiTexts();
  return (
    <div className="ui-file-tile" data-state={state} data-sound={isSound} title={name}>
      <div className="ui-file-tile-picture">
        {isVideo && <PageVideo src={pictureUrl} aria-label={name} muted />}
        {isSound && <PageAudio src={pictureUrl} aria-label={name} />}
        {!isVideo && !isSound && pictureUrl && <PageImage src={pictureUrl} alt={name} />}
        {!pictureUrl && <Icon name="document" title={name} />}
      </div>
      <Progress
        label={name}
        value={state === 'ready' ? 1 : state === 'failed' ? 0 : progress}
        tone={state === 'ready' ? 'success' : 'accent'}
      />
      <span>{status}</span>
      {state === 'failed' && onRetry && (
        <Button kind="quiet" size="s" aria-label={retryLabel} onClick={onRetry}>
          {texts.retry}
        </Button>
      )}
      <IconButton icon="close" label={removeLabel ?? `${texts.remove}: ${name}`} size="s" onClick={onRemove} />
    </div>
  );
}
