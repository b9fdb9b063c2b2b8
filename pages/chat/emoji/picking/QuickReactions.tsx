/*
 * Offers a few emojis in a toolbar for a quick reaction, and a last button that asks for the full
 * choice. The emojis come ready from the parent, which also handles what is chosen.
 */
import { useEffect, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { moveInToolbar } from '#ui/layout/moveInToolbar.ts';
import { EmojiGlyph } from '../EmojiGlyph.tsx';
import type { OfferedEmoji } from './emojiOffer.ts';
import './QuickReactions.css';

interface QuickReactionsProps {
  /**
   * No emoji may occur twice, as each one is its button's React key.
   */
  emojis: readonly OfferedEmoji[];
  onChoose: (emoji: OfferedEmoji) => void;
  onMore: () => void;
}

/** The few emojis that most reactions are. */
export function QuickReactions({ emojis, onChoose, onMore }: QuickReactionsProps) {
  const { t } = useTranslation('messaging');
  // Set on the first emoji alone, which is also marked as the initial focus for a dialog. The
  // other buttons get undefined there, because React would write false out as an attribute value.
  const first = useRef<HTMLButtonElement>(null);
  // Does nothing if there are no emojis.
  useEffect(() => first.current?.focus({ preventScroll: true }), []);
  return (
    <div className="chat-quick-reactions" role="toolbar" aria-label={t('emojiPicker.quick')} onKeyDown={moveInToolbar}>
      {emojis.map((offered, place) => (
        <button
          key={offered.emoji}
          type="button"
          aria-label={t('emojiPicker.reactWith', { emoji: offered.emoji })}
          ref={place === 0 ? first : undefined}
          data-dialog-initial-focus={place === 0 || undefined}
          onClick={() => onChoose(offered)}
        >
          <EmojiGlyph emoji={offered.emoji} />
        </button>
      ))}
      <IconButton icon="smile" label={t('emojiPicker.more')} onClick={onMore} />
    </div>
  );
}
