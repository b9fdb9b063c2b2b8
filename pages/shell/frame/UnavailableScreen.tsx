import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Page } from '#ui/layout/Sheet.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import './UnavailableScreen.css';

/** Stands in for a place that no feature has a screen for. */
export function UnavailableScreen() {
  const { t } = useTranslation('common');
  return (
    <Page className="shell-unavailable">
      <ErrorStateCard state="empty" title={t('socialError.unavailable')} />
    </Page>
  );
}
