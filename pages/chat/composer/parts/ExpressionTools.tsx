import { useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { iconRegistry } from '#ui/icons/iconRegistry.ts';
import { EmojiPicker } from '../../emoji/EmojiPicker.tsx';
import { StickerPicker } from '../../stickers/StickerPicker.tsx';
import type { ComposerNames } from '../messageComposerProps.ts';
import './ExpressionTools.css';

interface ExpressionToolsProps {
  communityId: string | undefined;
  names?: Pick<ComposerNames, 'emoji' | 'emojiPicker'> | undefined;
  onChoose: (text: string) => void;
  /** Only where stickers are drawn. */
  onChooseSticker?: ((stickerId: string) => void) | undefined;
}

/** What says more than words. */
export function ExpressionTools({ communityId, names, onChoose, onChooseSticker }: ExpressionToolsProps) {
  const { t } = useTranslation('messaging');
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const stickerButton = useRef<HTMLButtonElement>(null);
  const [isChoosingSticker, setChoosingSticker] = useState(false);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div className="chat-expression-tools" role="group" aria-label={t('channel.tools')}>
      <IconButton
        ref={button}
        icon={iconRegistry.messageComposer.emoji}
        label={names?.emoji ?? t('channel.emoji')}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      />
      {onChooseSticker && (
        <IconButton
          ref={stickerButton}
          icon={iconRegistry.messageComposer.sticker}
          label={t('stickerPicker.message')}
          aria-expanded={isChoosingSticker}
          onClick={() => setChoosingSticker(!isChoosingSticker)}
        />
      )}
      <button type="button" aria-label={t('channel.gifUnavailable')} title={t('channel.gifUnavailable')} disabled>
        GIF
      </button>
      {isOpen && (
        <EmojiPicker
          label={names?.emojiPicker ?? t('composer.emoji')}
          communityId={communityId}
          triggerRef={button}
          onClose={() => setOpen(false)}
          onSelect={text => {
            setOpen(false);
            onChoose(text);
          }}
        />
      )}
      {isChoosingSticker && communityId && onChooseSticker && (
        <StickerPicker
          communityId={communityId}
          triggerRef={stickerButton}
          onClose={() => setChoosingSticker(false)}
          onSelect={stickerId => {
            setChoosingSticker(false);
            onChooseSticker(stickerId);
          }}
        />
      )}
    </div>
  );
}
