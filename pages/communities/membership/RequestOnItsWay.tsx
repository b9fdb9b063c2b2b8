import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';

/** For whoever has asked to join and waits for the answer. */
export function RequestOnItsWay() {
  const { t } = useTranslation('community');
  return (
    <Notice tone="success" icon="check">
      {t('joinRequests.onItsWay')}
    </Notice>
  );
}
