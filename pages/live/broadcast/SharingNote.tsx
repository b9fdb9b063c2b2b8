import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';

/** Said before a screen is shared, so that nobody is watched without knowing. */
export function SharingNote() {
  const { t } = useTranslation('live');
  return <Notice icon="live">{t('own.beforehand')}</Notice>;
}
