import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Page } from '#ui/layout/Sheet.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import './UnavailableScreen.css';

/** Stands in for a place that no feature has a screen for. */
export function UnavailableScreen() {
  const { t } = useTranslation('common');
  return (
    <Page className="shell-unavailable">
      <EmptyRoom scene="bench" title={t('socialError.unavailable')} />
    </Page>
  );
}
