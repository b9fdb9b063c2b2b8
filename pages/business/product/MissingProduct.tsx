import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';

/** Stands where a product would be that nobody offers any more. */
export function MissingProduct({ onLeave }: { onLeave: () => void }) {
  const { t } = useTranslation('products');
  return (
    <EmptyRoom
      scene="telescope"
      title={t('missing.title')}
      text={t('missing.text')}
      verb={t('missing.verb')}
      onAct={onLeave}
    />
  );
}
