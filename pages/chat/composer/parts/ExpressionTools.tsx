import { useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { iconRegistry } from '#ui/icons/iconRegistry.ts';
import { EmojiPicker } from '../../emoji/EmojiPicker.tsx';
import './ExpressionTools.css';

interface ExpressionToolsProps {
  communityId: string | undefined;
  onChoose: (text: string) => void;
}

/** What says more than words. */
export function ExpressionTools({ communityId, onChoose }: ExpressionToolsProps) {
  const { t } = useTranslation('messaging');
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div className="chat-expression-tools" role="group" aria-label={t('channel.tools')}>
      <IconButton
        ref={button}
        icon={iconRegistry.messageComposer.emoji}
        label={t('channel.emoji')}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      />
      <button type="button" aria-label={t('channel.gifUnavailable')} title={t('channel.gifUnavailable')} disabled>
        GIF
      </button>
      {isOpen && (
        <EmojiPicker
          label={t('composer.emoji')}
          communityId={communityId}
          triggerRef={button}
          onClose={() => setOpen(false)}
          onSelect={text => {
            setOpen(false);
            onChoose(text);
          }}
        />
      )}
    </div>
  );
}
