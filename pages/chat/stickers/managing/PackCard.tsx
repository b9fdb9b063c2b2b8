import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import type { StickerPack } from '../stickerPack.ts';

interface PackCardProps {
  pack: StickerPack;
  canManage: boolean;
  onToggle: () => void;
}

export function PackCard({ pack, canManage, onToggle }: PackCardProps) {
  const { t } = useTranslation('community');
  const { t: common } = useTranslation('common');
  const isDisabled = pack.moderationStatus === 'disabled';
  const shown = pack.stickers.filter(({ imageUrl }) => imageUrl).slice(0, 4);
  return (
    <li data-disabled={isDisabled}>
      <div className="chat-expression-picture" data-several={shown.length > 1}>
        {shown.map(({ id, title, imageUrl }) => (
          <PageImage key={id} src={imageUrl} alt={title} />
        ))}
        {!shown.length && <Icon name="image" />}
      </div>
      <div>
        <strong>
          {pack.name}
          <Tag tone={isDisabled ? 'neutral' : 'success'}>
            {isDisabled ? common('boolean.disabled') : t('expression.active')}
          </Tag>
        </strong>
        <p>{t('stickers.summary', { count: pack.stickers.length })}</p>
        {pack.description && <p>{pack.description}</p>}
      </div>
      <footer>
        <Button size="s" disabled={!canManage} onClick={onToggle}>
          {isDisabled ? t('expression.enable') : t('expression.disable')}
        </Button>
      </footer>
    </li>
  );
}
