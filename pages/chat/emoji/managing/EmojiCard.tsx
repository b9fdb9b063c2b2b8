/*
 * Draws one emoji of a community in the list where they are managed, with its state and the
 * buttons to switch or delete it. It holds no state and changes nothing itself: the parent acts on
 * the callbacks and passes the emoji in anew.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import type { CommunityEmoji } from '../communityEmoji.ts';

interface EmojiCardProps {
  emoji: CommunityEmoji;
  canManage: boolean;
  /**
   * Called without the wanted state, so the parent has to derive it from the emoji's present
   * status.
   */
  onToggle: () => void;
  onDelete: () => void;
}

export function EmojiCard({ emoji, canManage, onToggle, onDelete }: EmojiCardProps) {
  const { t } = useTranslation('community');
  const { t: common } = useTranslation('common');
  const { name, imageUrl } = emoji;
  // Decides the tag, the sentence below and whether the button offers to enable or to disable.
  // React writes it into data-disabled as "true" or "false", so styles have to match the value,
  // not just the attribute.
  const isDisabled = emoji.moderationStatus === 'disabled';
  return (
    <li data-disabled={isDisabled}>
      <div className="chat-expression-picture">
        <PageImage src={imageUrl} alt="" />
      </div>
      <div>
        <strong>
          :{name}:
          <Tag tone={isDisabled ? 'neutral' : 'success'}>
            {isDisabled ? common('boolean.disabled') : t('expression.active')}
          </Tag>
        </strong>
        <p>{isDisabled ? t('emoji.safetyDisabled') : t('emoji.active')}</p>
      </div>
      <footer>
        <Button size="s" disabled={!canManage} onClick={onToggle}>
          {isDisabled ? t('expression.enable') : t('expression.disable')}
        </Button>
        <IconButton
          icon="trash"
          size="s"
          label={t('emoji.deleteLabel', { name })}
          disabled={!canManage}
          onClick={onDelete}
        />
      </footer>
    </li>
  );
}
