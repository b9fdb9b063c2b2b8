import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import './RequestOnItsWay.css';

/** For whoever has asked to join and waits for the answer. */
export function RequestOnItsWay() {
  const { t } = useTranslation('community');
  return (
    <Notice tone="success" icon="check" className="communities-on-its-way">
      {t('joinRequests.onItsWay')}
    </Notice>
  );
}
