import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { EmojiGlyph } from '../EmojiGlyph.tsx';
import type { OfferedEmoji } from './emojiOffer.ts';
import './QuickReactions.css';

interface QuickReactionsProps {
  emojis: readonly OfferedEmoji[];
  onChoose: (emoji: OfferedEmoji) => void;
  onMore: () => void;
}

/** The few emojis that most reactions are. */
export function QuickReactions({ emojis, onChoose, onMore }: QuickReactionsProps) {
  const { t } = useTranslation('messaging');
  return (
    <div
      className="chat-quick-reactions"
      role="toolbar"
      aria-label={t('emojiPicker.quick')}
      tabIndex={-1}
      data-dialog-initial-focus
    >
      {emojis.map(offered => (
        <button
          key={offered.emoji}
          type="button"
          aria-label={t('emojiPicker.reactWith', { emoji: offered.emoji })}
          onClick={() => onChoose(offered)}
        >
          <EmojiGlyph emoji={offered.emoji} />
        </button>
      ))}
      <IconButton icon="smile" label={t('emojiPicker.more')} onClick={onMore} />
    </div>
  );
}
