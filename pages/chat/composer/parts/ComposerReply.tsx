import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import './ReplyPreview.css';

interface ComposerReplyProps {
  name: string;
  text: string;
  onCancel: () => void;
}

/** Whom the message will answer. */
export function ComposerReply({ name, text, onCancel }: ComposerReplyProps) {
  const { t } = useTranslation('messaging');
  return (
    <div className="chat-composer-reply">
      <Icon name="reply" size="xs" />
      <span>
        <b>{t('composer.replyingTo', { name })}</b> <EmojiText text={text} />
      </span>
      <IconButton icon="close" label={t('channel.cancelReply')} size="s" onClick={onCancel} />
    </div>
  );
}
