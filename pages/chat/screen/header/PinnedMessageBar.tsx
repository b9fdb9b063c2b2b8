import { useLocale } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import './PinnedMessageBar.css';

interface PinnedMessageBarProps {
  excerpt?: string | undefined;
  onOpen: () => void;
  /** Absent for those who may not unpin it. */
  onUnpin?: (() => void) | undefined;
}

export function PinnedMessageBar({ excerpt, onOpen, onUnpin }: PinnedMessageBarProps) {
  const locale = useLocale();
  return (
    <div className="chat-pin">
      <button type="button" onClick={onOpen}>
        <Icon name="pin" size={15} filled />
        <strong>{communityMessagingCopy(locale, 'channelPinnedMessage')}</strong>
        <span>{excerpt && <EmojiText text={excerpt} />}</span>
      </button>
      {onUnpin && (
        <IconButton
          icon="close"
          size="s"
          label={communityMessagingCopy(locale, 'channelUnpinMessage')}
          onClick={onUnpin}
        />
      )}
    </div>
  );
}
