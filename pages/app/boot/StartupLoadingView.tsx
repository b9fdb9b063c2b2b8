import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WindowStrip } from '#shell/chrome/WindowStrip.tsx';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import './StartupLoadingView.css';

/** Appears only when starting takes long enough to wonder. */
export function StartupLoadingView() {
  const { t } = useTranslation('common');
  return (
    <>
      <WindowStrip />
      <main role="status" className="app-loading">
        <BrandMark size={44} />
        <p>{t('status.loading')}</p>
      </main>
    </>
  );
}
