/*
 * Shows a titled group of emojis that have pictures of their own, and passes on the written text
 * of the one that is clicked. It shares the grid's styles but has neither its arrow keys nor its
 * gradual mounting.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import './EmojiGrid.css';

interface NamedPicture {
  /**
   * Serves as the React key, so it has to be unique within the group.
   */
  readonly id: string;
  readonly name: string;
  readonly imageUrl?: string | undefined;
  readonly tooltip: string;
  /** How it is written. */
  readonly text: string;
}

interface NamedPicturesProps {
  title: string;
  pictures: readonly NamedPicture[];
  onChoose: (text: string) => void;
}

/** Emojis that somebody has made. */
export function NamedPictures({ title, pictures, onChoose }: NamedPicturesProps) {
  const { t } = useTranslation('messaging');
  // An emoji without an address for its picture is left out, as its button would be blank.
  const shown = pictures.filter(({ imageUrl }) => imageUrl);
  // The title goes too when no picture is left.
  if (!shown.length) return null;
  return (
    <>
      <h3>{title}</h3>
      <div className="chat-emoji-grid">
        {shown.map(({ id, name, imageUrl, tooltip, text }) => (
          <button
            key={id}
            type="button"
            aria-label={t('emojiPicker.custom', { name })}
            data-tooltip={tooltip}
            onClick={() => onChoose(text)}
          >
            <PageImage src={imageUrl} alt="" width={24} height={24} draggable={false} />
          </button>
        ))}
      </div>
    </>
  );
}
