import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import { nameFiles } from '../../text/nameFiles.ts';
import './PinnedMessageBar.css';

interface PinnedMessageBarProps {
  excerpt?: string | undefined;
  onOpen: () => void;
  /** Absent for those who may not unpin it. */
  onUnpin?: (() => void) | undefined;
}

export function PinnedMessageBar({ excerpt: written = '', onOpen, onUnpin }: PinnedMessageBarProps) {
  const { t, locale } = useTranslation('messaging');
  const shell = useShell();
  const excerpt = nameFiles(t, written);
  const verb = communityMessagingCopy(locale, 'channelUnpinMessage');

  /** It would be gone for everybody, and looks as if it only closed. */
  async function unpin() {
    if (await askToConfirm(shell, { title: verb, body: excerpt, verb })) onUnpin?.();
  }
  return (
    <div className="chat-pin">
      <button type="button" onClick={onOpen}>
        <Icon name="pin" size={15} filled />
        <strong>{communityMessagingCopy(locale, 'channelPinnedMessage')}</strong>
        <span>{excerpt && <EmojiText text={excerpt} />}</span>
      </button>
      {onUnpin && <IconButton icon="close" size="s" label={verb} onClick={() => void unpin()} />}
    </div>
  );
}
