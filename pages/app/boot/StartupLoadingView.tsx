import { isLocaleResourcesLoaded } from '#i18n/locales/localeResources.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WindowStrip } from '#shell/chrome/WindowStrip.tsx';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import './StartupLoadingView.css';

/** Appears only when starting takes long enough to wonder, and says nothing before it can in the person's language. */
export function StartupLoadingView() {
  const { t, locale } = useTranslation('common');
  return (
    <>
      <WindowStrip />
      <main role="status" className="app-loading">
        <BrandMark size={44} />
        {isLocaleResourcesLoaded(locale) && <p>{t('status.loading')}</p>}
      </main>
    </>
  );
}
